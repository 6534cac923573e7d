#include "platform/animation/SkeletonData.h"

#include <algorithm>

namespace platform {
namespace {

template <class List>
int find(const List& list, std::string_view name) {
  auto found = std::ranges::find(list, name, [](const auto& item) -> std::string_view { return item.name; });
  return found == list.end() ? -1 : int(found - list.begin());
}

// Keys stand in the order of their times.
template <class Key, class Read>
std::vector<Key> readKeys(const Value& description, Read read) {
  std::vector<Key> keys;
  for (const Value& item : description.items()) {
    Key key;
    key.time = item["t"].finite(0);
    key.ease = ease::named(item["ease"].text());
    read(key, item);
    keys.push_back(key);
  }
  std::ranges::stable_sort(keys, {}, &Key::time);
  return keys;
}

Error wrong(const std::string& where, const std::string& what) {
  return {"skeleton: " + where + ": " + what};
}

Result<SkeletonData::Animation> readAnimation(const Value& v, const SkeletonData::Armature& armature) {
  SkeletonData::Animation animation{v["name"].text(),
                                    v["duration"].finite(0),
                                    v["fade"].finite(0),
                                    std::max(v["plays"].whole(), 0),
                                    {},
                                    {}};
  animation.bones.resize(armature.bones.size());
  animation.slots.resize(armature.slots.size());
  std::string where = armature.name + "." + animation.name;
  if (!(animation.duration > 0)) return wrong(where, "its duration has to be above 0");
  for (const auto& [name, keys] : v["bones"].entries()) {
    int bone = find(armature.bones, name);
    if (bone < 0) return wrong(where, "there is no bone " + name);
    animation.bones[size_t(bone)] = readKeys<SkeletonData::BoneKey>(keys, [](auto& key, const Value& item) {
      key.x = item["x"].finite(0), key.y = item["y"].finite(0), key.rotation = item["rotation"].finite(0);
      key.scaleX = item["scaleX"].finite(1), key.scaleY = item["scaleY"].finite(1);
    });
  }
  for (const auto& [name, keys] : v["slots"].entries()) {
    int slot = find(armature.slots, name);
    if (slot < 0) return wrong(where, "there is no slot " + name);
    int rest = armature.slots[size_t(slot)].display;
    animation.slots[size_t(slot)] =
        readKeys<SkeletonData::SlotKey>(keys, [rest](auto& key, const Value& item) {
          key.display = item["display"].whole(rest), key.alpha = item["alpha"].finite(1);
        });
  }
  return animation;
}

Result<SkeletonData::Armature> readArmature(const Value& v) {
  SkeletonData::Armature armature{v["name"].text(), v["start"].text(), {}, {}, {}};
  for (const Value& b : v["bones"].items()) {
    SkeletonData::Bone bone{b["name"].text(),        -1,
                            b["x"].finite(0),        b["y"].finite(0),
                            b["rotation"].finite(0), b["scaleX"].finite(1),
                            b["scaleY"].finite(1)};
    if (b["parent"].isText() && (bone.parent = find(armature.bones, b["parent"].text())) < 0)
      return wrong(armature.name + "." + bone.name,
                   "its parent " + b["parent"].text() + " has to stand before it");
    armature.bones.push_back(std::move(bone));
  }
  for (const Value& s : v["slots"].items()) {
    SkeletonData::Slot slot{s["name"].text(),
                            find(armature.bones, s["bone"].text()),
                            s["display"].whole(),
                            s["alpha"].finite(1),
                            {}};
    if (slot.bone < 0) return wrong(armature.name + "." + slot.name, "there is no bone " + s["bone"].text());
    for (const Value& d : s["displays"].items())
      slot.displays.push_back(
          {d["image"].text(), d["armature"].text(), d["pivotX"].finite(0), d["pivotY"].finite(0)});
    armature.slots.push_back(std::move(slot));
  }
  for (const Value& a : v["animations"].items()) {
    auto animation = readAnimation(a, armature);
    if (!animation) return Error{animation.error()};
    armature.animations.push_back(std::move(*animation));
  }
  return armature;
}

}  // namespace

const SkeletonData::Animation* SkeletonData::Armature::animation(std::string_view wanted) const {
  int at = find(animations, wanted);
  return at < 0 ? nullptr : &animations[size_t(at)];
}

Result<SkeletonData> SkeletonData::read(const Value& description) {
  SkeletonData data{description["name"].text(), {}};
  if (data.name.empty()) return wrong("?", "it has no name");
  for (const Value& v : description["armatures"].items()) {
    auto armature = readArmature(v);
    if (!armature) return Error{armature.error()};
    data.armatures.push_back(std::move(*armature));
  }
  return data;
}

}  // namespace platform
