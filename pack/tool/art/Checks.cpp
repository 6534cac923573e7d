// What is wrong with the art as a whole, and what is still missing.
#include <cstdio>
#include <set>

#include "pack/tool/art/Art.h"

namespace game {
namespace {

// The name without a frame's number.
std::string sequenceOf(const std::string& name) {
  return name.substr(0, name.find_last_not_of("0123456789") + 1);
}

// The game takes all pictures whose names begin like a sequence as its frames.
void checkSequences(const std::vector<Picture>& pictures, Report& report) {
  std::map<std::string, const Picture*> byName;
  for (const Picture& picture : pictures) byName[picture.name] = &picture;
  for (const auto& [name, picture] : byName) {
    if (!picture->frame) continue;
    std::string begin = sequenceOf(name);
    for (auto other = byName.lower_bound(begin); other != byName.end(); ++other) {
      if (!other->first.starts_with(begin)) break;
      if (other->second->where == picture->where && sequenceOf(other->first) == begin) continue;
      report.fault(other->second->where + ": " + other->first + " would show among the frames of " + begin);
    }
  }
}

void checkDoubles(const std::vector<Picture>& pictures, Report& report) {
  std::map<std::string, const Picture*> known;
  for (const Picture& picture : pictures) {
    auto [other, added] = known.try_emplace(picture.atlas + "/" + picture.name, &picture);
    if (!added)
      report.fault(picture.where + ": " + picture.name + " is listed already, see " + other->second->where);
  }
}

}  // namespace

void Art::check(const std::set<std::string>& complete, Report& report) const {
  checkDoubles(_pictures, report);
  checkSequences(_pictures, report);

  std::set<const Drawing*> wanted;
  int missing = 0;
  for (const Picture& picture : _pictures) {
    for (bool web : {false, true}) wanted.insert(drawing(picture, web));
    if (drawing(picture, picture.phone.none())) continue;
    if (complete.contains(picture.atlas)) report.fault(picture.where + ": " + picture.name + " isn't drawn");
    ++missing;
  }
  for (const auto& [name, drawing] : _drawings.all()) {
    if (!wanted.contains(&drawing)) report.fault(drawing.where + ": pictures.tsv doesn't list " + name);
  }
  for (const Picture& skeleton : _skeletons.missing()) {
    if (complete.contains(skeleton.atlas)) report.fault(skeleton.where + ": nobody made " + skeleton.name);
    ++missing;
  }
  if (missing)
    std::fprintf(stderr, "%d pictures and skeletons aren't there yet: see 'pack missing'\n", missing);
}

std::string Art::missing(const std::string& atlas) const {
  std::map<std::string, std::vector<std::string>> names;
  for (const Picture& picture : _pictures) {
    if (!drawing(picture, picture.phone.none())) names[picture.atlas].push_back(picture.name);
  }
  for (const Picture& skeleton : _skeletons.missing()) {
    names[skeleton.atlas].push_back("skeleton " + skeleton.name);
  }
  std::string text;
  for (const auto& [name, list] : names) {
    if (!atlas.empty() && name != atlas) continue;
    text += name + ": " + std::to_string(list.size()) + "\n";
    for (const std::string& one : list) text += "  " + one + "\n";
  }
  return text;
}

}  // namespace game
