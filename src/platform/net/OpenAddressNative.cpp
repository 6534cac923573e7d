#include <SDL.h>

#include <thread>

#include "platform/net/OpenAddress.h"

namespace platform {

Result<void> openAddress(std::string_view address, const Value& variables, bool) {
  auto allowed = outsideAddress(address, variables);
  if (!allowed) return Error{allowed.error()};
  // Waits until the system's opener has ended, which may be as late as the browser.
  std::thread([address = *allowed] { SDL_OpenURL(address.c_str()); }).detach();
  return {};
}

}  // namespace platform
