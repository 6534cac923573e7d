#pragma once

#include <string>
#include <vector>

#include "platform/base/Dispatcher.h"

namespace platform {

// A service of the phone that has no home on a desktop or in a page. The classes beside this one are the
// stand-ins: they do what their switch says, record what was asked of them, and send their notices after the
// asking call has returned. A phone's build derives from them.
class Extension : public Owner, public Dispatcher {
 public:
  explicit Extension(std::string setting = "off") : setting(std::move(setting)) {}

  virtual bool supported() const { return setting != "off"; }

  std::string setting;  // the switch
  struct Record {
    std::string name;
    Value data;
  };
  std::vector<Record> calls;

 protected:
  void endListeners() override { removeListeners(); }
  void record(std::string name, Value data = {});
  void later(Later notice, double seconds = 0);
};

}  // namespace platform
