#include <emscripten.h>
#include <emscripten/html5.h>

#include "platform/device/SdlWindow.h"

namespace platform {

double SdlWindow::seconds() { return emscripten_get_now() / 1000; }

void SdlWindow::watchContext() {
  auto lost = [](int, const void*, void*) -> EM_BOOL { return true; };  // true: we want it back
  auto restored = [](int, const void*, void* self) -> EM_BOOL {
    return static_cast<SdlWindow*>(self)->_contextRestored = true;
  };
  emscripten_set_webglcontextlost_callback("#canvas", nullptr, false, lost);
  emscripten_set_webglcontextrestored_callback("#canvas", this, false, restored);
}

}  // namespace platform
