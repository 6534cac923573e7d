#include "platform/device/Page.h"

namespace platform {

std::unique_ptr<Page> makePage() { return nullptr; }

}  // namespace platform
