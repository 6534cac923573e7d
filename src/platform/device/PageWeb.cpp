#include <emscripten.h>

#include "platform/base/Json.h"
#include "platform/device/Page.h"

// clang-format off
EM_JS(void, callPageFunction, (const char* name, const char* values), {
  let holder = null, found = window;
  for (const part of UTF8ToString(name).split(".")) {
    holder = found;
    found = holder ? holder[part] : null;
  }
  if (typeof found != "function") return;
  try {
    found.apply(holder, JSON.parse(UTF8ToString(values)));
  } catch (error) {
    console.error(error);  // the page's own fault
  }
});
// clang-format on

namespace platform {
namespace {

class BrowserPage : public Page {
 public:
  void call(std::string_view function, const std::vector<Value>& arguments) override {
    callPageFunction(std::string(function).c_str(), writeJson(Value::list(arguments)).c_str());
  }
};

}  // namespace

std::unique_ptr<Page> makePage() { return std::make_unique<BrowserPage>(); }

}  // namespace platform
