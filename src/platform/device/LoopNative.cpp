#include <chrono>
#include <thread>

#include "platform/device/Loop.h"
#include "platform/device/SdlWindow.h"

namespace platform {

void Loop::run() {
  while (!_window.closed()) {
    pass();
    double wait = _pacer.next() - SdlWindow::seconds();
    if (wait > 0) std::this_thread::sleep_for(std::chrono::duration<double>(wait));
  }
  _client.exiting();
}

}  // namespace platform
