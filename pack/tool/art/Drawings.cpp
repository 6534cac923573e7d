#include "pack/tool/art/Drawings.h"

#include <mutex>
#include <sstream>

#include "pack/tool/Parallel.h"
#include "pack/tool/art/Pictures.h"

using platform::Result;

namespace game {
namespace {

Result<void> runScript(const Path& script, const std::string& libraryKey, const Path& out) {
  std::string key = Key().add(libraryKey).addFiles({script}).text();
  auto before = readFile(out / "key");
  if (before && *before == key) return {};
  std::filesystem::remove_all(out);
  std::filesystem::create_directories(out);
  auto done = run({"python3", "-B", script.string(), out.string()});
  return done ? writeFile(out / "key", key) : done;
}

void addFolder(Drawings& drawings, const Path& art) {
  for (const Path& file : filesBelow(art, ".svg")) {
    std::string name = file.lexically_relative(art).replace_extension().string();
    auto [other, added] = drawings.all.try_emplace(name, Drawing{file});
    if (!added) {
      drawings.faults.push_back(file.string() + ": drawn twice, see " + other->second.file.string());
    }
  }
}

// Each line: the copies' names, the originals' names (as many, or one), and perhaps by how far hues are
// turned.
void addCopies(Drawings& drawings, const Path& table) {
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
    std::string where = "copies.tsv:" + std::to_string(number) + ": ";
    for (size_t i = 0; i < copies.size(); ++i) {
      const std::string& from = originals[i % originals.size()];
      auto found = drawings.all.find(from);
      if (found == drawings.all.end()) {
        drawings.faults.push_back(where + from + " isn't drawn");
      } else if (!drawings.all.try_emplace(copies[i], Drawing{found->second.file, hue}).second) {
        drawings.faults.push_back(where + copies[i] + " is drawn already");
      }
    }
  }
}

}  // namespace

const Drawing* Drawings::find(const std::string& atlas, const std::string& name, bool web) const {
  for (const std::string& key : {atlas + "/" + name + (web ? ".web" : ""), atlas + "/" + name}) {
    if (auto found = all.find(key); found != all.end()) return &found->second;
  }
  return nullptr;
}

std::vector<std::string> runDrawScripts(const Path& pack, const Path& drawn) {
  std::vector<Path> scripts;
  for (const Path& file : filesBelow(pack / "draw", ".py")) {
    if (file.parent_path() == pack / "draw") scripts.push_back(file);
  }
  std::string library = Key().addFiles(filesBelow(pack / "draw/lib", ".py")).text();
  std::mutex mutex;
  std::vector<std::string> faults;
  parallel(scripts.size(), [&](size_t i) {
    auto done = runScript(scripts[i], library, drawn / scripts[i].stem());
    if (done) return;
    std::lock_guard lock(mutex);
    faults.push_back(done.error());
  });
  // What a script drew that is gone by now must not linger.
  std::error_code none;
  for (const auto& folder : std::filesystem::directory_iterator(drawn, none)) {
    Path script = pack / "draw" / folder.path().filename();
    if (!std::filesystem::exists(script += ".py")) std::filesystem::remove_all(folder.path());
  }
  return faults;
}

Drawings findDrawings(const Path& pack, const Path& drawn) {
  Drawings drawings;
  addFolder(drawings, pack / "art");
  std::error_code none;
  for (const auto& script : std::filesystem::directory_iterator(drawn, none)) {
    addFolder(drawings, script.path() / "art");
  }
  addCopies(drawings, pack / "copies.tsv");
  return drawings;
}

}  // namespace game
