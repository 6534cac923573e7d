#include "platform/device/SdlWindow.h"

namespace platform {

void SdlWindow::watchContext() {}  // native contexts aren't lost

}  // namespace platform
