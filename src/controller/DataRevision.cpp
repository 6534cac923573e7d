#include "controller/DataRevision.h"

#include "core/utils/ObjectUtil.h"

namespace game {

DataRevision DataRevision::read(const std::string& text) {
  size_t first = text.find('|');
  if (first == std::string::npos) return {.main = core::ObjectUtil::toInt(text)};
  size_t second = text.find('|', first + 1);
  return {core::ObjectUtil::toInt(text.substr(0, first)), text.substr(first + 1, second - first - 1),
          second == std::string::npos ? 0 : core::ObjectUtil::toInt(text.substr(second + 1))};
}

}  // namespace game
