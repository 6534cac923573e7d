#pragma once

#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "platform/animation/Armature.h"
#include "platform/assets/AssetStore.h"

namespace core {

// Builds armatures from all skeletons and atlases that it knows. What it builds stands still: see
// AnimationsManager.
class ArmatureFactory {
 public:
  using Armature = platform::Armature;
  using SkeletonData = platform::SkeletonData;

  explicit ArmatureFactory(const platform::AssetStore& assets) : _assets(assets) {}

  void addSkeletonData(SkeletonData data) {
    _skeletons.push_back(std::make_shared<SkeletonData>(std::move(data)));
  }
  void removeSkeletonData(std::string_view name);
  bool hasSkeletonData(std::string_view name) const;

  // Loaded atlases, by name.
  void addTextureAtlas(const std::string& name) { _atlases.insert(name); }
  void removeTextureAtlas(const std::string& name) { _atlases.erase(name); }
  bool hasTextureAtlas(const std::string& name) const { return _atlases.contains(name); }

  bool hasArmature(std::string_view name) const { return find(name).second; }
  // By its name over all skeletons, the first one added winning; null when there is none.
  std::shared_ptr<Armature> buildArmature(std::string_view name, const std::string& atlasName) const;

 private:
  using Skeleton = std::shared_ptr<const SkeletonData>;
  std::pair<Skeleton, const SkeletonData::Armature*> find(std::string_view name) const;
  std::shared_ptr<Armature> build(std::string_view name, const platform::Atlas* atlas, int depth) const;

  const platform::AssetStore& _assets;
  std::vector<Skeleton> _skeletons;
  std::set<std::string> _atlases;
};

}  // namespace core
