#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Value.h"

namespace core {

// What goes wrong or happens, told to developers. Secrets never pass through it.
class LogUtil {
 public:
  inline static bool ENABLE_DEBUG_CONSOLE_LOGGING = true;
  inline static bool ENABLE_CHROME_CONSOLE_LOGGING = false;  // also in the browser's, through the page
  inline static std::string REMOTE_LOGGING_ENDPOINT;
  // Records whose JSON text holds one of them aren't sent.
  inline static std::vector<std::string> REMOTE_ERRORS_FILTER;

  // A readable text of any value, a line for each field. `ident` is the depth at which it starts.
  static std::string dump(const platform::Value& val, int ident = 0);

  // The arguments as one line, joined by commas.
  template <class... A>
  static void log(const A&... arguments) {
    writeLine({platform::Value(arguments)...});
  }

  // Posts a record of an error, unless a filter holds it back. Nothing comes back.
  static void logRemotely(const platform::Value& logObj, std::string_view userId, bool isMobile);

 private:
  static void writeLine(const std::vector<platform::Value>& arguments);
};

}  // namespace core
