#include "platform/assets/Fetch.h"

namespace platform {

bool liesHere(std::string_view) { return false; }

}  // namespace platform
