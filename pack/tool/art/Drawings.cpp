#include "pack/tool/art/Drawings.h"

#include <mutex>
#include <set>
#include <sstream>

#include "pack/tool/Parallel.h"
#include "pack/tool/Table.h"

using platform::Result;

namespace game {
namespace {

// Of all files that the script read when it ran last; none when it never did.
std::string keyOfRead(const Path& out) {
  auto names = readFile(out / "read");
  if (!names) return "";
  std::vector<Path> files;
  std::istringstream lines(*names);
  for (std::string line; std::getline(lines, line);) files.push_back(line);
  return Key().addFiles(files).text();
}

Result<void> runScript(const Path& pack, const Path& script, const Path& out) {
  auto before = readFile(out / "key");
  if (before && *before == keyOfRead(out)) return {};
  std::filesystem::remove_all(out);
  std::filesystem::create_directories(out);
  auto done = run({"python3", "-B", pack / "tool/art/draw.py", pack, script, out});
  return done ? writeFile(out / "key", keyOfRead(out)) : done;
}

}  // namespace

void Drawings::add(const std::string& name, Drawing drawing) {
  drawing.full = name.starts_with("files/");
  auto [found, added] = _all.try_emplace(name, drawing);
  if (!added) faults.push_back(drawing.where + ": " + name + " is drawn already, see " + found->second.where);
}

void Drawings::addFolder(const Path& art) {
  for (const Path& file : filesBelow(art, ".svg")) {
    auto svg = readFile(file);
    if (!svg) {
      faults.push_back(svg.error());
      continue;
    }
    add(file.lexically_relative(art).replace_extension(), {file, std::make_shared<std::string>(*svg)});
  }
}

void Drawings::addCopies(const Path& table) {
  auto text = readFile(table);
  if (!text) return;
  std::istringstream lines(*text);
  std::string line;
  std::getline(lines, line);
  for (int number = 2; std::getline(lines, line); ++number) {
    std::istringstream cells(line);
    std::string copy, original;
    double hue = 0;
    if (!(cells >> copy >> original)) continue;
    cells >> hue;
    auto copies = writtenOut(copy), originals = writtenOut(original);
    std::string where = table.filename().string() + ":" + std::to_string(number);
    for (size_t i = 0; i < copies.size(); ++i) {
      const std::string& from = originals[i % originals.size()];
      auto found = _all.find(from);
      if (found == _all.end()) {
        faults.push_back(where + ": " + from + " isn't drawn");
      } else {
        Drawing& original = found->second;
        if (!original.copies) original.copies = std::make_shared<SharedRendering>();
        add(copies[i], {where, original.svg, hue, original.copies});
      }
    }
  }
}

const Drawing* Drawings::find(const std::string& atlas, const std::string& name, bool web) const {
  for (const std::string& key : {atlas + "/" + name + (web ? ".web" : ""), atlas + "/" + name}) {
    if (auto found = _all.find(key); found != _all.end()) return &found->second;
  }
  return nullptr;
}

std::vector<Path> runDrawScripts(const Path& pack, const Path& drawn, std::vector<std::string>& faults) {
  std::vector<Path> scripts, folders;
  for (const Path& file : filesBelow(pack / "draw", ".py")) {
    if (file.parent_path() != pack / "draw") continue;
    scripts.push_back(file);
    folders.push_back(drawn / file.stem());
  }
  std::mutex mutex;
  parallel(scripts.size(), [&](size_t i) {
    auto done = runScript(pack, scripts[i], folders[i]);
    if (done) return;
    std::lock_guard lock(mutex);
    faults.push_back(done.error());
  });
  return folders;
}

}  // namespace game
