#pragma once

#include "core/ui/Alert.h"
#include "platform/animation/Armature.h"

namespace game {

// A board with the goals of the level `levelNo`, which a frog announces. It goes by itself; then `onClose`
// goes on with the level's start.
class LevelGoalAlert : public core::Alert {
 protected:
  void createChildren() override;
  void onDispose() override;

 private:
  std::shared_ptr<platform::Container> createGoals() const;
  void showFrog();
  void hideFrog();
  void wobble(int delay);
  void leave();

  std::shared_ptr<platform::Armature> _frog;
};

}  // namespace game
