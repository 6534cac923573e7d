#pragma once

#include "view/panels/LevelPanel.h"

namespace game {

class BoostersSelector;

// Before a level: its goals, the stars won so far, and the boosters to take along. Opened with LevelStart.
class LevelStartPanel : public LevelPanel {
 public:
  LevelStartPanel() : LevelPanel("LevelStartPanel") {}
  void close(platform::Call<> onClose = {}) override;  // the call comes before the panel has left

 protected:
  void createChildren() override;
  void onDispose() override;

 private:
  void showOwnPicture();
  std::shared_ptr<platform::Container> createGoals() const;
  void onTransitionComplete();
  void onPlay();
  void changeScreen();

  std::shared_ptr<BoostersSelector> _boosters;
  std::shared_ptr<Button> _playButton;
};

}  // namespace game
