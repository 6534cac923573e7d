#include "platform/assets/Fetch.h"

namespace platform {

std::shared_ptr<const Fetch> fetchFile(const std::string& address) {
  return std::make_shared<Fetch>(Fetch{true, FileBytes::map(address.substr(0, address.find('?')))});
}

}  // namespace platform
