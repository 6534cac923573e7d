#include "core/managers/TabFile.h"

#include <algorithm>

#include "platform/Machine.h"
#include "platform/storage/Stored.h"

using namespace platform;

namespace core {
namespace {

// Lists that still have to reach the server: each tab's items count. All other values are the latest tab's.
constexpr std::string_view waiting[] = {"callsQueue", "stats", "awsStats", "awsLBStats", "takenGifts"};

// Adds what `data` lacks: in the store, its accounts, and (the last level) what belongs to one of them.
void merge(Value& data, const Value& more, int levels = 3) {
  for (const auto& [key, value] : more.entries()) {
    Value known = data[key];
    if (known.isNone())
      data.set(key, value);
    else if (levels > 1 && known.isMap())
      merge(known, value, levels - 1);
    else if (known.isList() && std::ranges::find(waiting, key) != std::end(waiting))
      for (const Value& item : value.items())
        if (std::ranges::find(known.items(), item) == known.items().end()) known.push(item);
  }
}

}  // namespace

std::string openTabFile(const std::string& store) {
  Files& files = *machine().files;
  std::vector<std::string> earlier = files.names();
  std::erase_if(earlier, [&](const std::string& name) { return !name.ends_with("-" + store); });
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
