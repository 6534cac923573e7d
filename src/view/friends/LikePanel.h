#pragma once

#include "view/parts/PromptPanel.h"

namespace game {

// In the page: asks whether the player likes the game.
class LikePanel : public PromptPanel {
 public:
  LikePanel() : PromptPanel("LikePanel") {}

 protected:
  void createChildren() override;
};

}  // namespace game
