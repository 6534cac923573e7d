#pragma once

#include "view/level/LevelPanel.h"

namespace game {

// After a level: won or lost, its stars and score, and how far each goal came. `initObj` is the result that
// the play model has built.
class LevelEndPanel : public LevelPanel {
 public:
  LevelEndPanel() : LevelPanel("LevelEndPanel") {}

 protected:
  void createChildren() override;
  virtual void onTryAgain();
  void onContinue();

  std::shared_ptr<platform::Container> starsFull;  // one for each star that was won
  std::shared_ptr<platform::TextField> txtScore;
  std::shared_ptr<Button> continueButton, tryAgainButton;  // only one of them

 private:
  void showStars();
  void showStar(platform::Node& star);
};

}  // namespace game
