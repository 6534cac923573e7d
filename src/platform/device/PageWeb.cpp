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

// Functions of the page's `Module`. Their calls wait in a list until the game asks for them.
EM_JS(void, offerToPage, (const char* name), {
  const known = UTF8ToString(name);
  Module.calls = Module.calls || [];
  Module[known] = (value) => void Module.calls.push([known, value === undefined ? null : value]);
});

EM_JS(int, pageCallsSize, (), {
  if (!Module.calls || !Module.calls.length) return 0;
  Module.callsText = JSON.stringify(Module.calls);
  Module.calls = [];
  return lengthBytesUTF8(Module.callsText);
});

EM_JS(void, readPageCalls, (char* to, int room), { stringToUTF8(Module.callsText, to, room); });
// clang-format on

namespace platform {
namespace {

class BrowserPage : public Page {
 public:
  void call(std::string_view function, const std::vector<Value>& arguments) override {
    callPageFunction(std::string(function).c_str(), writeJson(Value::list(arguments)).c_str());
  }

  void offer(const std::string& function, Call<const Value&> answer) override {
    Page::offer(function, std::move(answer));
    offerToPage(function.c_str());
  }

  void poll() override {
    int size = pageCallsSize();
    if (!size) return;
    std::string text(size_t(size), 0);
    readPageCalls(text.data(), size + 1);
    auto calls = parseJson(text);
    if (!calls) return;
    for (const Value& call : calls->items()) called(call[0].text(), call[1]);
  }
};

}  // namespace

std::unique_ptr<Page> makePage() { return std::make_unique<BrowserPage>(); }

}  // namespace platform
