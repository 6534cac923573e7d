#include "platform/assets/Fetch.h"

namespace platform {

bool liesHere(std::string_view address) { return address.find("://") == address.npos; }

}  // namespace platform
