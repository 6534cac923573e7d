#include <fcntl.h>
#include <sys/file.h>

#include <cstdio>
#include <set>

#include "pack/tool/art/Art.h"
#include "pack/tool/data/GameData.h"
#include "pack/tool/data/TextFit.h"
#include "pack/tool/sound/Sounds.h"

namespace game {
namespace {

constexpr const char* usage = R"(Bakes the default pack. Run it anywhere inside the project.

  pack bake OUT [ATLAS ...]          everything that changed; the atlases named here must be complete
  pack sheet ATLAS OUT.png [PART]    the atlas's pictures on one sheet, or those with PART in their names
  pack missing [ATLAS]               the names of what nobody made yet
  pack tight                         the texts that are too long for their places, in all languages
)";

// The nearest folder around this one that holds the pack's sources.
Path findProject() {
  for (Path folder = std::filesystem::current_path();; folder = folder.parent_path()) {
    if (std::filesystem::exists(folder / "pack/pictures.tsv")) return folder;
    if (folder == folder.root_path()) return {};
  }
}

// Several builds of one project share what the scripts drew: one tool at a time.
void waitForOthers(const Path& shared) {
  std::filesystem::create_directories(shared);
  flock(open((shared / ".lock").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0666), LOCK_EX);
}

int bake(const Path& sources, const Art& art, const Path& out, const std::set<std::string>& complete,
         Report& report) {
  Baked baked(out);
  art.check(complete, report);
  art.bake(baked, report);
  bakeSounds(sources, baked, report);
  bakeGameData(sources, art.skeletons(), out, baked, report);
  if (report.count() == 0) baked.removeOthers({"embed", "graphics", "sounds"});
  bakeConfig(sources, out, report);
  if (auto done = baked.save(); !done) report.fault(done.error());
  return report.finish();
}

int main(const std::vector<std::string>& words) {
  auto word = [&](size_t i) { return i < words.size() ? words[i] : std::string(); };
  Path project = findProject();
  if (project.empty()) {
    std::fputs("pack: run me inside the project\n", stderr);
    return 2;
  }
  Report report;
  if (word(0) == "tight") {
    std::fputs(listTight(project, report).c_str(), stdout);
    return report.finish();
  }
  waitForOthers(project / "build/pack");
  Art art(project / "pack", project / "build/pack", report);
  if (word(0) == "bake" && words.size() >= 2) {
    return bake(project / "pack", art, word(1), {words.begin() + 2, words.end()}, report);
  }
  if (word(0) == "sheet" && words.size() >= 3) {
    art.sheet(word(1), word(3), word(2), report);
    return report.finish();
  }
  if (word(0) == "missing") {
    std::fputs(art.listMissing(word(1)).c_str(), stdout);
    return report.finish();
  }
  std::fputs(usage, stderr);
  return 2;
}

}  // namespace
}  // namespace game

int main(int count, char** words) { return game::main({words + 1, words + count}); }
