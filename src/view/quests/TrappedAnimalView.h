#pragma once

#include "platform/animation/Armature.h"

namespace game {

class QuestVO;

// The animal at the end of a quest: caught, until all levels are won.
class TrappedAnimalView : public platform::Container {
 public:
  explicit TrappedAnimalView(const QuestVO& quest);
  void escape();  // sends ANIMAL_BEGIN_TO_ESCAPE, and ANIMAL_ESCAPED when the animal is gone

 protected:
  void made() override;
  void onDispose() override;

 private:
  void idle();
  void onComplete(const platform::Armature::Played& played);
  void leave();

  std::string _animationId;
  bool _mirrored;
  std::shared_ptr<platform::Armature> _animalArmature;
  std::shared_ptr<platform::Tween> _nextIdle;
};

}  // namespace game
