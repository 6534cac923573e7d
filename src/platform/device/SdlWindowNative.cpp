#include <ctime>

#include "platform/device/SdlWindow.h"

namespace platform {

double SdlWindow::seconds() {
  timespec time{};
  clock_gettime(CLOCK_BOOTTIME, &time);
  return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

void SdlWindow::watchContext() {}  // native contexts aren't lost

}  // namespace platform
