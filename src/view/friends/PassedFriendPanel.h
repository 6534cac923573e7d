#pragma once

#include "view/parts/PromptPanel.h"

namespace game {

// The player has overtaken a friend, as PassedFriend says: their portraits change places.
class PassedFriendPanel : public PromptPanel {
 public:
  PassedFriendPanel() : PromptPanel("PassedFriendPanel") {}

 protected:
  void createChildren() override;

 private:
  void exchange(platform::Image& portrait, const char* middle, const platform::Image& other);
};

}  // namespace game
