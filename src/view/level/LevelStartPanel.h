#pragma once

#include "view/level/LevelPanel.h"

namespace game {

class BoostersSelector;

// Before a level: its goals, the stars won so far, and the boosters to take along. Opened with LevelStart.
class LevelStartPanel : public LevelPanel {
 public:
  LevelStartPanel() : LevelPanel("LevelStartPanel") {}
  void close(platform::Call<> onClose = {}) override;  // the call comes before the panel has left

 protected:
  void createChildren() override;
  virtual void prepareData();   // which level it is about
  virtual void changeScreen();  // to the level

  std::shared_ptr<Button> playButton;

 private:
  void showOwnPicture();
  std::shared_ptr<platform::Container> createGoals() const;
  void onTransitionComplete();
  void onPlay();

  std::shared_ptr<BoostersSelector> _boosters;
};

}  // namespace game
