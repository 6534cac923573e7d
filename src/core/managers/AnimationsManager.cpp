#include "core/managers/AnimationsManager.h"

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
  _factory.addSkeletonData(std::move(*skeleton));
}

std::shared_ptr<Armature> AnimationsManager::createArmature(std::string_view name,
                                                            const std::string& atlasName) {
  auto armature = _factory.buildArmature(name, atlasName);
  if (armature) _armatures.push_back(armature);
  return armature;
}

void AnimationsManager::onFrame(const FrameEvent& event) {
  for (size_t i = 0, count = _armatures.size(); i < count; ++i) {  // listeners may make new ones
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
  while (!pool.empty() && pool.back()->display()->disposed()) pool.pop_back();  // with its view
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
