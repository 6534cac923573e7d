#include <emscripten.h>

#include "platform/net/OpenAddress.h"

// clang-format off
EM_JS(void, openPage, (const char* address, bool newWindow), {
  window.open(UTF8ToString(address), newWindow ? "_blank" : "_self", newWindow ? "noopener" : "");
});
// clang-format on

namespace platform {

Result<void> openAddress(std::string_view address, const Value& variables, bool newWindow) {
  auto allowed = outsideAddress(address, variables);
  if (!allowed) return Error{allowed.error()};
  openPage(allowed->c_str(), newWindow);
  return {};
}

}  // namespace platform
