#pragma once

#include <algorithm>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/managers/ArmatureFactory.h"
#include "platform/display/WindowStage.h"

namespace core {

// Has the animated skeletons built and moves them by real time, whatever the frame rate: each until it, or
// its display, is disposed.
class AnimationsManager : public platform::Owner {
 public:
  using Armature = platform::Armature;
  using Value = platform::Value;

  AnimationsManager(platform::WindowStage& stage, const platform::AssetStore& assets)
      : _stage(stage), _factory(assets) {}

  ArmatureFactory& factory() { return _factory; }

  // Entries of the game data's ANIMATIONS.
  void addSkeletonData(const Value& data);
  void removeSkeletonData(const Value& data) { _factory.removeSkeletonData(data["name"].text()); }
  bool hadSkeletonData(const Value& data) const { return _factory.hasSkeletonData(data["name"].text()); }

  // Which of the loaded atlases serve animations: a list of names, or of records with a `name`.
  template <class List>
  void addTextureAtlases(const List& atlases) {
    for (const auto& atlas : atlases) _factory.addTextureAtlas(nameOf(atlas));
  }
  template <class List>
  void removeTextureAtlases(const List& atlases) {
    for (const auto& atlas : atlases) _factory.removeTextureAtlas(nameOf(atlas));
  }
  template <class List>
  bool hasTextureAtlases(const List& atlases) const {
    return std::ranges::all_of(atlases,
                               [&](const auto& atlas) { return _factory.hasTextureAtlas(nameOf(atlas)); });
  }

  // By its name over all skeletons, the first one added winning; null when there is none.
  std::shared_ptr<Armature> createArmature(std::string_view name, const std::string& atlasName);
  void disposeArmature(Armature& armature) { armature.dispose(); }
  bool hasArmature(std::string_view name) const { return _factory.hasArmature(name); }

  // Puts an armature aside, to be used again. Its display stays where it is.
  void poolArmature(std::shared_ptr<Armature> armature);
  std::shared_ptr<Armature> getPooledArmature(const std::string& name, const std::string& atlasName);
  void clearArmaturePool();

 protected:
  void made() override;
  void onDispose() override;

 private:
  static const std::string& nameOf(const std::string& atlas) { return atlas; }
  template <class T>
  static const std::string& nameOf(const T& atlas) {
    return atlas.name;
  }

  void onFrame(const platform::FrameEvent& event);

  platform::WindowStage& _stage;
  ArmatureFactory _factory;
  std::vector<std::shared_ptr<Armature>> _armatures;  // those that move
  std::map<std::string, std::vector<std::shared_ptr<Armature>>> _armaturesPool;
};

}  // namespace core
