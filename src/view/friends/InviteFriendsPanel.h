#pragma once

#include "events/Openings.h"
#include "platform/display/TextInput.h"
#include "platform/time/Clock.h"
#include "view/friends/FriendsPanel.h"

namespace game {

// Friends to invite into the game, to send a gift, or to ask for one, as FriendsRequest says. They can be
// searched by name.
class InviteFriendsPanel : public FriendsPanel {
 public:
  InviteFriendsPanel() : FriendsPanel("InviteFriendsPanel") {}

  static bool isOffered();  // the player has come far enough to invite others
  static void open();       // or the network's own dialog, when it has named nobody to invite

 protected:
  void createChildren() override;
  Items makeItems() const override;
  Items choose(Items shuffled) const override;
  void onConfirm(const std::vector<std::string>& friendIds) override;

 private:
  void addSearch();
  void onKey(const platform::KeyEvent& event);
  void onSearchBegin();
  void layOutSoon();

  FriendsRequest _request;
  std::shared_ptr<platform::TextInput> _search;
  platform::Clock::Id _layout = 0;
};

}  // namespace game
