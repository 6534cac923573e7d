#pragma once

#include "view/parts/PromptPanel.h"

namespace game {

// Asks the player to rate the game, and gives coins for it.
class RatePanel : public PromptPanel {
 public:
  RatePanel() : PromptPanel("RatePanel") {}

 protected:
  void createChildren() override;
};

}  // namespace game
