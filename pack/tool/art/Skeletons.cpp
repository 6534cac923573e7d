#include "pack/tool/art/Skeletons.h"

#include <cmath>
#include <cstdio>

#include "pack/tool/art/Svg.h"
#include "platform/base/Json.h"

using platform::Value;

namespace game {
namespace {

// "idle 1.5, hide 0.5 (loop)"
std::vector<std::pair<std::string, double>> readAnimations(const std::string& text) {
  std::vector<std::pair<std::string, double>> animations;
  for (const std::string& part : split(text, ',')) {
    char name[64];
    double seconds;
    if (std::sscanf(part.c_str(), "%63s %lf", name, &seconds) == 2) animations.push_back({name, seconds});
  }
  return animations;
}

const Value* named(const Value& list, const std::string& name) {
  for (const Value& item : list.items()) {
    if (item["name"].text() == name) return &item;
  }
  return nullptr;
}

std::vector<const Value*> displaysOf(const Value& skeleton) {
  std::vector<const Value*> displays;
  for (const Value& armature : skeleton["armatures"].items()) {
    for (const Value& slot : armature["slots"].items()) {
      for (const Value& display : slot["displays"].items()) displays.push_back(&display);
    }
  }
  return displays;
}

// A copy with all lengths multiplied.
Value scaled(const Value& value, double by) {
  if (value.isList()) {
    std::vector<Value> items;
    for (const Value& item : value.items()) items.push_back(scaled(item, by));
    return Value::list(items);
  }
  if (!value.isMap()) return value;
  Value map = Value::map();
  for (const auto& [key, item] : value.entries()) {
    bool length = item.isNumber() && (key == "x" || key == "y" || key == "pivotX" || key == "pivotY");
    map.set(key, length ? Value(std::round(item.number() * by * 100) / 100) : scaled(item, by));
  }
  return map;
}

}  // namespace

Skeletons::Skeletons(const std::vector<Path>& roots, const Path& table, Report& report) {
  readListed(table, report);
  for (const Path& root : roots) {
    for (const Path& file : filesBelow(root / "skeletons", ".json")) add(file, report);
  }
  for (const Skeleton& skeleton : _skeletons) {
    if (!skeleton.atlas.empty()) adoptChildren(skeleton);
  }
  for (const Skeleton& skeleton : _skeletons) {
    if (!skeleton.atlas.empty()) continue;
    report.fault(skeleton.where + ": neither animations.tsv nor another skeleton names its armatures");
  }
}

void Skeletons::readListed(const Path& table, Report& report) {
  auto rows = readTable(table);
  if (!rows) return report.fault(rows.error());
  for (const Row& row : *rows) {
    if (row[0] != "skeleton") continue;
    double web = std::atof(row[3].c_str());
    for (const std::string& name : writtenOut(row[1])) {
      _listed[name] = {row[2], row.where, web > 0 ? web : 1, readAnimations(row[4])};
    }
  }
}

void Skeletons::add(const Path& file, Report& report) {
  auto text = readFile(file);
  auto data = platform::parseJson(text ? *text : "");
  std::string where = file.filename().string();
  if (!data) return report.fault(where + ": " + data.error());

  Skeleton skeleton{*data, "", where};
  for (const Value& armature : (*data)["armatures"].items()) {
    auto listed = _listed.find(armature["name"].text());
    if (listed == _listed.end()) continue;
    Listed& wanted = listed->second;
    if (wanted.made) report.fault(where + ": " + listed->first + " is in another skeleton, too");
    wanted.made = true;
    skeleton.atlas = wanted.atlas, skeleton.web = wanted.web;
    for (const auto& [name, seconds] : wanted.animations) {
      const Value* animation = named(armature["animations"], name);
      if (!animation || std::abs((*animation)["duration"].number(0) - seconds) > .01) {
        char wants[200];
        std::snprintf(wants, sizeof wants, ": %s needs an animation %s of %g seconds, see %s",
                      listed->first.c_str(), name.c_str(), seconds, wanted.where.c_str());
        report.fault(where + wants);
      }
    }
  }
  _skeletons.push_back(skeleton);
}

// A figure that only others show stands in their atlas.
void Skeletons::adoptChildren(const Skeleton& parent) {
  std::vector<Skeleton*> adopted;
  for (const Value* display : displaysOf(parent.data)) {
    const std::string& child = (*display)["armature"].text();
    for (Skeleton& other : _skeletons) {
      if (child.empty() || !other.atlas.empty() || !named(other.data["armatures"], child)) continue;
      other.atlas = parent.atlas, other.web = parent.web;
      adopted.push_back(&other);
    }
  }
  for (const Skeleton* child : adopted) adoptChildren(*child);
}

Value Skeletons::data(bool web) const {
  Value list = Value::list();
  for (const Skeleton& skeleton : _skeletons) {
    list.push(web && skeleton.web != 1 ? scaled(skeleton.data, skeleton.web) : skeleton.data);
  }
  return list;
}

std::vector<Picture> Skeletons::parts(const Drawings& drawings, Report& report) const {
  std::map<std::string, std::pair<Picture, double>> parts;
  for (const Skeleton& skeleton : _skeletons) {
    for (const Value* display : displaysOf(skeleton.data)) {
      const std::string& name = (*display)["image"].text();
      if (name.empty() || skeleton.atlas.empty()) continue;
      const Drawing* drawing = drawings.find(skeleton.atlas, name, false);
      auto size = drawing ? svgSize(*drawing->svg) : platform::Error{"isn't drawn in " + skeleton.atlas};
      if (!size) {
        report.fault(skeleton.where + ": " + name + ": " + size.error());
        continue;
      }
      Extent phone{double(size->width), double(size->height)};
      Extent web{phone.width * skeleton.web, phone.height * skeleton.web};
      Picture picture{name, skeleton.atlas, phone, web, false, skeleton.where};
      auto [known, added] = parts.try_emplace(skeleton.atlas + "/" + name, picture, skeleton.web);
      if (!added && known->second.second != skeleton.web) {
        report.fault(skeleton.where + ": " + name + " has another size on the page in " +
                     known->second.first.where);
      }
    }
  }
  std::vector<Picture> pictures;
  for (const auto& [name, part] : parts) pictures.push_back(part.first);
  return pictures;
}

std::vector<Picture> Skeletons::missing() const {
  std::vector<Picture> missing;
  for (const auto& [name, listed] : _listed) {
    if (!listed.made)
      missing.push_back({.name = "skeleton " + name, .atlas = listed.atlas, .where = listed.where});
  }
  return missing;
}

}  // namespace game
