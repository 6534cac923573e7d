#pragma once

#include <memory>
#include <string>
#include <vector>

#include "platform/base/Value.h"
#include "platform/display/TextField.h"

namespace core {

// A debug window above everything else, with the last lines. It stays empty unless `enabled` is set.
class OnScreenLogger {
 public:
  inline static bool enabled = false;

  static void createDebugWindow(platform::Stage& stage, double fontSize = 34);

  template <class... A>
  static void log(const A&... arguments) {
    if (enabled) addLine({platform::Value(arguments)...});
  }

 private:
  static void addLine(const std::vector<platform::Value>& arguments);

  inline static std::weak_ptr<platform::TextField> _window;
  inline static std::vector<std::string> _lines;
};

}  // namespace core
