#pragma once

#include "view/parts/PromptPanel.h"

namespace game {

// Tells of a success: opened with Success.
class SharePanel : public PromptPanel {
 public:
  SharePanel() : PromptPanel("SharePanel") {}

 protected:
  void createChildren() override;
};

}  // namespace game
