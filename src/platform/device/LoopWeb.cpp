#include <emscripten.h>

#include "platform/device/Loop.h"
#include "platform/device/SdlWindow.h"

// A hidden page gets no frames, and its own timers hardly run. A worker's do.
using Step = void (*)(void*);
// clang-format off
EM_JS(void, runWhileHidden, (Step step, void* self), {
  new Worker("ticks.js").onmessage = () => {
    if (document.hidden) dynCall("vi", step, [self]);
  };
});
// clang-format on

namespace platform {

void Loop::run() {
  auto step = [](void* self) {
    Loop& loop = *static_cast<Loop*>(self);
    if (loop._window.closed()) return;
    loop.pass();
    if (!loop._window.closed()) return;
    emscripten_cancel_main_loop();
    loop._client.exiting();
  };
  runWhileHidden(step, this);
  emscripten_set_main_loop_arg(step, this, 0, false);
}

}  // namespace platform
