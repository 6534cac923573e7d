#include "core/managers/AnimationsManager.h"

#include <algorithm>

#include "platform/base/Log.h"

using namespace platform;

namespace core {

void AnimationsManager::made() {
  Owner::made();
  _stage.on<&AnimationsManager::onFrame>(FrameEvent::FRAME, *this);
}

void AnimationsManager::onDispose() {
  clearArmaturePool();
  _armatures.clear();
}

void AnimationsManager::addSkeletonData(const Value& data) {
  auto skeleton = SkeletonData::read(data);
  if (!skeleton) return log(Level::error, "animations", skeleton.error());
  _skeletons.push_back(std::make_shared<SkeletonData>(std::move(*skeleton)));
}

void AnimationsManager::removeSkeletonData(const Value& data) {
  std::erase_if(_skeletons, [&](const Skeleton& skeleton) { return skeleton->name == data["name"].text(); });
}

bool AnimationsManager::hadSkeletonData(const Value& data) const {
  return std::ranges::any_of(_skeletons,
                             [&](const Skeleton& skeleton) { return skeleton->name == data["name"].text(); });
}

std::pair<AnimationsManager::Skeleton, const SkeletonData::Armature*> AnimationsManager::find(
    std::string_view name) const {
  for (const Skeleton& skeleton : _skeletons)
    for (const SkeletonData::Armature& armature : skeleton->armatures)
      if (armature.name == name) return {skeleton, &armature};
  return {};
}

std::shared_ptr<Armature> AnimationsManager::build(std::string_view name, const Atlas* atlas, int depth) {
  constexpr int deepest = 8;  // data in which one holds itself
  auto [skeleton, armature] = find(name);
  if (!armature || depth > deepest) return nullptr;
  return make<Armature>(skeleton, *armature, atlas,
                        [&](const std::string& child) { return build(child, atlas, depth + 1); });
}

std::shared_ptr<Armature> AnimationsManager::createArmature(std::string_view name,
                                                            const std::string& atlasName) {
  auto armature = build(name, _atlases.contains(atlasName) ? _assets.atlas(atlasName) : nullptr, 0);
  if (armature) _armatures.push_back(armature);
  return armature;
}

void AnimationsManager::onFrame(const FrameEvent& event) {
  for (size_t i = 0, count = _armatures.size(); i < count; ++i) {  // what they tell may make new ones
    auto armature = _armatures[i];
    if (!armature->disposed()) armature->advance(event.seconds);
  }
  std::erase_if(_armatures, [](const auto& armature) {
    if (armature->display()->disposed()) armature->dispose();
    return armature->disposed();
  });
}

void AnimationsManager::poolArmature(std::shared_ptr<Armature> armature) {
  armature->stop();
  Container& display = *armature->display();
  display.x = display.y = 0;
  display.scaleX = display.scaleY = 1;
  _armaturesPool[armature->name()].push_back(std::move(armature));
}

std::shared_ptr<Armature> AnimationsManager::getPooledArmature(const std::string& name,
                                                               const std::string& atlasName) {
  auto& pool = _armaturesPool[name];
  auto armature = pool.empty() ? createArmature(name, atlasName) : pool.back();
  if (!pool.empty()) pool.pop_back();
  if (armature) armature->display()->visible(true);
  return armature;
}

void AnimationsManager::clearArmaturePool() {
  for (auto& [name, pool] : std::exchange(_armaturesPool, {}))
    for (auto& armature : pool) armature->dispose();
}

}  // namespace core
