#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "platform/base/Value.h"

namespace platform {

// The web page around the game.
class Page {
 public:
  virtual ~Page() = default;
  // Calls a script function by its name ("console.log"), with plain data. Where the page has none, nothing
  // happens.
  virtual void call(std::string_view function, const std::vector<Value>& arguments) = 0;
};

std::unique_ptr<Page> makePage();  // null outside a browser

}  // namespace platform
