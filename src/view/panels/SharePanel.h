#pragma once

#include "view/panels/PromptPanel.h"

namespace game {

// Tells of a success, as Success says.
class SharePanel : public PromptPanel {
 public:
  SharePanel() : PromptPanel("SharePanel") {}

 protected:
  void createChildren() override;
};

}  // namespace game
