#pragma once

#include "view/panels/LevelPanel.h"

namespace game {

// After a level: won or lost, its stars and score, and how far each goal came. `initObj` is the result that
// the play model has built.
class LevelEndPanel : public LevelPanel {
 public:
  LevelEndPanel() : LevelPanel("LevelEndPanel") {}

 protected:
  void createChildren() override;

 private:
  void showStars();
  void showStar(platform::Node& star);
  void onTryAgain();
  void onContinue();

  std::shared_ptr<platform::Container> _starsFull;  // one for each star that was won
};

}  // namespace game
