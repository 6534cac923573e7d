// What is wrong with the art as a whole, and what is still missing.
#include <algorithm>
#include <set>

#include "pack/tool/art/Art.h"
#include "pack/tool/art/Clips.h"
#include "platform/base/Json.h"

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

void checkParticles(const std::vector<Path>& roots, const std::vector<Picture>& pictures, Report& report) {
  for (const Path& root : roots) {
    for (const Path& file : filesBelow(root / "particles", ".json")) {
      auto text = readFile(file);
      auto data = platform::parseJson(text ? *text : "");
      if (!data) continue;  // told when it's baked
      const std::string& texture = (*data)["texture"].text();
      if (std::ranges::none_of(pictures, [&](const Picture& p) { return p.name == texture; })) {
        report.fault(file.string() + ": there is no picture " + texture);
      }
    }
  }
}

}  // namespace

void Art::check(const std::set<std::string>& complete, Report& report) const {
  checkDoubles(_pictures, report);
  checkSequences(_pictures, report);
  checkParticles(_roots, _pictures, report);

  std::set<const Drawing*> wanted;
  for (const Picture& picture : _pictures) {
    for (bool web : {false, true}) wanted.insert(drawing(picture, web));
  }
  for (const auto& [name, drawing] : _drawings.all()) {
    if (!wanted.contains(&drawing)) report.fault(drawing.where + ": pictures.tsv doesn't list " + name);
  }
  for (const Picture& one : missing()) {
    if (complete.contains(one.atlas)) report.fault(one.where + ": nobody made " + one.name);
  }
}

std::vector<Picture> Art::missing() const {
  std::vector<Picture> missing = missingClips(_roots, _pack / "animations.tsv");
  for (const Picture& picture : _pictures) {
    if (!drawing(picture, picture.phone.none())) missing.push_back(picture);
  }
  return missing;
}

std::string Art::listMissing(const std::string& atlas) const {
  std::map<std::string, std::vector<std::string>> names;
  for (const Picture& one : missing()) names[one.atlas].push_back(one.name);
  std::string text;
  for (const auto& [name, list] : names) {
    if (!atlas.empty() && name != atlas) continue;
    text += name + ": " + std::to_string(list.size()) + "\n";
    for (const std::string& one : list) text += "  " + one + "\n";
  }
  return text;
}

}  // namespace game
