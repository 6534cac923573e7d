#include "core/utils/Missing.h"

#include <set>
#include <string>

#include "platform/base/Log.h"

namespace core {

void missing(std::string_view kind, std::string_view name) {
  static std::set<std::string> told;
  std::string line = "there is no " + std::string(kind) + " \"" + std::string(name) + '"';
  if (told.insert(line).second) platform::log(platform::Level::warning, "names", line);
}

}  // namespace core
