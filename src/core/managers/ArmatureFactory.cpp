#include "core/managers/ArmatureFactory.h"

#include <algorithm>

using namespace platform;

namespace core {

void ArmatureFactory::removeSkeletonData(std::string_view name) {
  std::erase_if(_skeletons, [&](const Skeleton& skeleton) { return skeleton->name == name; });
}

bool ArmatureFactory::hasSkeletonData(std::string_view name) const {
  return std::ranges::any_of(_skeletons, [&](const Skeleton& skeleton) { return skeleton->name == name; });
}

std::pair<ArmatureFactory::Skeleton, const SkeletonData::Armature*> ArmatureFactory::find(
    std::string_view name) const {
  for (const Skeleton& skeleton : _skeletons)
    for (const SkeletonData::Armature& armature : skeleton->armatures)
      if (armature.name == name) return {skeleton, &armature};
  return {};
}

std::shared_ptr<Armature> ArmatureFactory::buildArmature(std::string_view name,
                                                         const std::string& atlasName) const {
  return build(name, hasTextureAtlas(atlasName) ? _assets.getTextureAtlas(atlasName) : nullptr, 0);
}

std::shared_ptr<Armature> ArmatureFactory::build(std::string_view name, const Atlas* atlas, int depth) const {
  constexpr int deepest = 8;  // ends armatures that hold themselves
  auto [skeleton, armature] = find(name);
  if (!armature || depth > deepest) return nullptr;
  return make<Armature>(skeleton, *armature, atlas,
                        [&](const std::string& child) { return build(child, atlas, depth + 1); });
}

}  // namespace core
