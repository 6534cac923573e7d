#include <emscripten.h>

#include "platform/device/Loop.h"
#include "platform/device/SdlWindow.h"

namespace platform {

void Loop::run() {
  auto step = [](void* self) {
    Loop& loop = *static_cast<Loop*>(self);
    loop.pass();
    if (!loop._window.closed()) return;
    emscripten_cancel_main_loop();
    loop._client.exiting();
  };
  emscripten_set_main_loop_arg(step, this, 0, false);
}

}  // namespace platform
