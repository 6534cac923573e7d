#include "platform/device/Page.h"

namespace platform {

void Page::called(const std::string& function, const Value& value) {
  if (auto found = _offered.find(function); found != _offered.end()) Call(found->second)(value);
}

}  // namespace platform
