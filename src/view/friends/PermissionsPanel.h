#pragma once

#include "view/parts/PromptPanel.h"

namespace game {

// Asks for a permission at the social network, which `initObj` names.
class PermissionsPanel : public PromptPanel {
 public:
  PermissionsPanel() : PromptPanel("PermissionsPanel") {}

 protected:
  void createChildren() override;

 private:
  void request();
};

}  // namespace game
