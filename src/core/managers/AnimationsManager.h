#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "platform/animation/Armature.h"
#include "platform/assets/AssetStore.h"
#include "platform/display/WindowStage.h"

namespace core {

// Builds the animated skeletons and moves them by real time, whatever the frame rate. One that is built moves
// until it, or its display, is disposed.
class AnimationsManager : public platform::Owner {
 public:
  using Armature = platform::Armature;
  using Value = platform::Value;

  AnimationsManager(platform::WindowStage& stage, const platform::AssetStore& assets)
      : _stage(stage), _assets(assets) {}

  // Entries of the game data's ANIMATIONS.
  void addSkeletonData(const Value& data);
  void removeSkeletonData(const Value& data);
  bool hadSkeletonData(const Value& data) const;

  // Which of the loaded atlases serve animations: a list of names, or of records with a `name`.
  template <class List>
  void addTextureAtlases(const List& atlases) {
    for (const auto& atlas : atlases) _atlases.insert(nameOf(atlas));
  }
  template <class List>
  void removeTextureAtlases(const List& atlases) {
    for (const auto& atlas : atlases) _atlases.erase(nameOf(atlas));
  }
  template <class List>
  bool hasTextureAtlases(const List& atlases) const {
    return std::ranges::all_of(atlases, [&](const auto& atlas) { return _atlases.contains(nameOf(atlas)); });
  }

  // By its name over all skeletons, the first one added winning; null when there is none.
  std::shared_ptr<Armature> createArmature(std::string_view name, const std::string& atlasName);
  void disposeArmature(Armature& armature) { armature.dispose(); }
  bool hasArmature(std::string_view name) const { return find(name).second; }

  // Put aside to be used again. It stays where it is on the display.
  void poolArmature(std::shared_ptr<Armature> armature);
  std::shared_ptr<Armature> getPooledArmature(const std::string& name, const std::string& atlasName);
  void clearArmaturePool();

 protected:
  void made() override;
  void onDispose() override;

 private:
  using Skeleton = std::shared_ptr<const platform::SkeletonData>;
  static const std::string& nameOf(const std::string& atlas) { return atlas; }
  template <class T>
  static const std::string& nameOf(const T& atlas) {
    return atlas.name;
  }

  std::pair<Skeleton, const platform::SkeletonData::Armature*> find(std::string_view name) const;
  std::shared_ptr<Armature> build(std::string_view name, const platform::Atlas* atlas, int depth);
  void onFrame(const platform::FrameEvent& event);

  platform::WindowStage& _stage;
  const platform::AssetStore& _assets;
  std::vector<Skeleton> _skeletons;
  std::set<std::string> _atlases;
  std::vector<std::shared_ptr<Armature>> _armatures;  // those that move
  std::map<std::string, std::vector<std::shared_ptr<Armature>>> _armaturesPool;
};

}  // namespace core
