#pragma once

#include "view/parts/PromptPanel.h"

namespace game {

// Asks for a rating, for which there are coins.
class RatePanel : public PromptPanel {
 public:
  RatePanel() : PromptPanel("RatePanel") {}

 protected:
  void createChildren() override;
};

}  // namespace game
