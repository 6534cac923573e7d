#include "pack/tool/Baked.h"

#include <sstream>

namespace game {

Baked::Baked(const Path& out) : _file(out / ".baked") {
  auto text = readFile(_file);
  if (!text) return;
  std::istringstream lines(*text);
  for (std::string key, thing; lines >> key && std::getline(lines >> std::ws, thing);) _keys[thing] = key;
}

bool Baked::current(const std::string& thing, const std::string& key) {
  std::lock_guard lock(_mutex);
  auto found = _keys.find(thing);
  if (found == _keys.end()) return false;
  if (found->second == key) return true;
  _keys.erase(found);
  write();
  return false;
}

void Baked::done(const std::string& thing, const std::string& key) {
  std::lock_guard lock(_mutex);
  _keys[thing] = key;
  write();
}

platform::Result<void> Baked::save() {
  std::lock_guard lock(_mutex);
  return write();
}

platform::Result<void> Baked::write() const {
  std::string text;
  for (const auto& [thing, key] : _keys) text.append(key).append(" ").append(thing).append("\n");
  return writeFile(_file, text);
}

}  // namespace game
