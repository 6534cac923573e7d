#include <emscripten.h>
#include <emscripten/html5.h>

#include <algorithm>
#include <cmath>
#include <utility>

#include "platform/device/SdlWindow.h"

namespace platform {

// Most browsers' clock stands still while the computer sleeps. The time of day tells for how long.
double SdlWindow::seconds() {
  static double slept = 0, start = INFINITY;  // milliseconds
  double now = emscripten_get_now(), before = std::exchange(start, emscripten_date_now() - now);
  if (start > before + 1000) slept += std::min(start - before, 1e9);  // twelve days: it may have been set
  return (now + slept) / 1000;
}

void SdlWindow::watchContext() {
  auto lost = [](int, const void*, void*) -> EM_BOOL { return true; };  // true: we want it back
  auto restored = [](int, const void*, void* self) -> EM_BOOL {
    return static_cast<SdlWindow*>(self)->_contextRestored = true;
  };
  emscripten_set_webglcontextlost_callback("#canvas", nullptr, false, lost);
  emscripten_set_webglcontextrestored_callback("#canvas", this, false, restored);
}

}  // namespace platform
