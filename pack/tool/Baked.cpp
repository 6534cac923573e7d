#include "pack/tool/Baked.h"

#include <sstream>

namespace game {

// A line a thing: its key, its name and its files, with tabs between them.
Baked::Baked(const Path& out) : _out(out), _file(out / ".baked") {
  auto text = readFile(_file);
  if (!text) return;
  std::istringstream lines(*text);
  for (std::string line; std::getline(lines, line);) {
    std::istringstream words(line);
    std::string key, name;
    std::getline(words, key, '\t'), std::getline(words, name, '\t');
    Thing& thing = _things[name];
    thing.key = key;
    for (std::string file; std::getline(words, file, '\t');) thing.files.insert(file);
  }
}

bool Baked::current(const std::string& name, const std::string& key) {
  std::lock_guard lock(_mutex);
  Thing& thing = _things[name];
  thing.asked = true;
  if (thing.key == key) return true;
  thing = {.asked = true};
  write();
  return false;
}

platform::Result<void> Baked::write(const std::string& thing, const Path& file, std::string_view bytes) {
  {
    std::lock_guard lock(_mutex);
    _things[thing].files.insert(file);
  }
  return writeFile(_out / file, bytes);
}

void Baked::done(const std::string& thing, const std::string& key) {
  std::lock_guard lock(_mutex);
  _things[thing].key = key;
  write();
}

platform::Result<void> Baked::save() {
  std::lock_guard lock(_mutex);
  return write();
}

void Baked::removeOthers(const std::set<std::string>& folders) {
  std::set<Path> known;
  std::erase_if(_things, [](const auto& entry) { return !entry.second.asked; });
  for (const auto& [_, thing] : _things)
    for (const std::string& file : thing.files) known.insert(_out / file);
  for (const std::string& folder : folders)
    for (const Path& file : filesBelow(_out / folder))
      if (!known.contains(file)) std::filesystem::remove(file);
}

platform::Result<void> Baked::write() const {
  std::string text;
  for (const auto& [name, thing] : _things) {
    if (thing.key.empty()) continue;
    text.append(thing.key).append("\t").append(name);
    for (const std::string& file : thing.files) text.append("\t").append(file);
    text.append("\n");
  }
  return writeFile(_file, text);
}

}  // namespace game
