#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Owner.h"

namespace platform {

// The web page around the game.
class Page {
 public:
  virtual ~Page() = default;
  // Calls a script function by its name ("console.log"), with plain data. Where the page has none, nothing
  // happens.
  virtual void call(std::string_view function, const std::vector<Value>& arguments) = 0;
  // Lets the page call the game by this name, with one value.
  virtual void offer(const std::string& function, Call<const Value&> answer) { _offered[function] = answer; }
  // Once a pass of the main loop: what the page has called meanwhile arrives.
  virtual void poll() {}

 protected:
  void called(const std::string& function, const Value& value);

 private:
  std::map<std::string, Call<const Value&>> _offered;
};

std::unique_ptr<Page> makePage();  // null outside a browser

}  // namespace platform
