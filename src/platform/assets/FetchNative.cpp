#include "platform/assets/Fetch.h"

namespace platform {

bool liesHere(std::string_view address) { return address.find("://") == address.npos; }

Download Download::of(const std::string&) { return {}; }

}  // namespace platform
