#include "core/managers/TabFile.h"

#include <algorithm>

#include "platform/Machine.h"
#include "platform/storage/Stored.h"

using namespace platform;

namespace core {
namespace {

// Adds what is missing in `data`: entries of maps, items of lists, on all levels.
void merge(Value& data, const Value& more) {
  for (const auto& [key, value] : more.entries()) {
    if (Value known = data[key]; known.isNone())
      data.set(key, value);
    else
      merge(known, value);
  }
  if (!data.isList()) return;
  for (const Value& item : more.items())
    if (std::ranges::find(data.items(), item) == data.items().end()) data.push(item);
}

}  // namespace

std::string openTabFile(const std::string& store) {
  Files& files = *machine().files;
  std::vector<std::string> earlier = files.names();
  std::erase_if(earlier, [&](const std::string& name) { return !name.ends_with(store); });
  std::ranges::sort(earlier, std::greater());  // names begin with the time: of two values the latest counts
  Value data = Value::map();
  for (const std::string& name : earlier)
    if (auto stored = loadStored(files, name)) merge(data, *stored);
  std::string own = std::to_string(machine().clock.sinceEpoch()) + "-" + store;
  if (saveStored(files, own, data))
    for (const std::string& name : earlier) files.remove(name);
  return own;
}

}  // namespace core
