#pragma once

#include "view/friends/FriendsPanel.h"

namespace game {

// Lives for friends who play: one for each, which costs nothing.
class SendLivesPanel : public FriendsPanel {
 public:
  SendLivesPanel() : FriendsPanel("SendLivesPanel") {}

 protected:
  void createChildren() override;
  Items makeItems() const override;
  Items choose(Items shuffled) const override;
  void onConfirm(const std::vector<std::string>& friendIds) override;

 private:
  void onFriendsChange();
  void onInvite();

  std::shared_ptr<platform::TextField> _txtNoFriends;
  std::shared_ptr<core::Button> _inviteButton;
};

}  // namespace game
