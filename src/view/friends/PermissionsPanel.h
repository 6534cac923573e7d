#pragma once

#include "view/parts/PromptPanel.h"

namespace game {

// Asks for what the social network has to be allowed, by its name there.
class PermissionsPanel : public PromptPanel {
 public:
  PermissionsPanel() : PromptPanel("PermissionsPanel") {}

 protected:
  void createChildren() override;

 private:
  void request();
};

}  // namespace game
