#include "platform/storage/Stored.h"

#include "platform/net/Amf3.h"

namespace platform {
namespace {

// The first free name; after some damaged files the last of them is replaced.
std::string nameAside(const Files& files, const std::string& name) {
  constexpr int most = 9;
  for (int i = 1;; ++i) {
    std::string aside = name + ".damaged" + std::to_string(i);
    if (i == most || !files.exists(aside)) return aside;
  }
}

Result<Value> readMap(const Files& files, const std::string& name) {
  auto data = files.read(name);
  if (!data) return Error{data.error()};
  auto value = readAmf3(*data);
  if (!value) return Error{name + ": " + value.error()};
  if (!value->isMap()) return Error{name + ": holds something else than a map"};
  return value;
}

}  // namespace

Result<Value> loadStored(Files& files, const std::string& name) {
  if (!files.exists(name)) return Value::map();
  auto map = readMap(files, name);
  if (map) return map;
  std::string aside = nameAside(files, name);
  auto moved = files.rename(name, aside);
  return Error{map.error() + (moved ? "; kept as " + aside : "; can't be kept aside: " + moved.error())};
}

Result<void> saveStored(Files& files, const std::string& name, const Value& map) {
  return files.write(name, writeAmf3(map));
}

}  // namespace platform
