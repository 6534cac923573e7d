#include "view/friends/SendLivesPanel.h"

#include <algorithm>

#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "events/UserEvent.h"
#include "model/FriendsModel.h"
#include "platform/display/Box.h"
#include "view/friends/InviteFriendsPanel.h"
#include "view/friends/SendLifeItem.h"

using namespace platform;

namespace game {

void SendLivesPanel::createChildren() {
  core::LangManager& lang = Context::langManager();
  addFrame(lang.getLang("panel_sendLives_title"), lang.getLang("panel_sendLives_subtitle"));
  auto margin = add(make<Box>(1, 1));  // so that the panel is opened wider than the stage
  margin->alpha = 0;
  margin->touchable = false;
  core::LayoutManager::apply(*margin, "SendLivesPanel.margin");
  addConfirmButton("button_sendGift", "icons/livesRewardIcon");
  _txtNoFriends = parts.text("txtNoFriends", lang.getLang("panel_sendLives_noFriends"));
  if (InviteFriendsPanel::isOffered())
    _inviteButton = parts.button("inviteButton", "panels/okButton", {*this, [this] { onInvite(); }},
                                 "button_inviteFriend");
  Context::dispatcher()->on<&SendLivesPanel::onFriendsChange>(UserEvent::FRIENDS_CHANGE, *this);
  onFriendsChange();
  FriendsPanel::createChildren();
}

void SendLivesPanel::onFriendsChange() {
  bool isAlone = Context::friendsModel().gameFriends().empty();
  _txtNoFriends->visible(isAlone);
  if (_inviteButton) _inviteButton->visible(isAlone);
}

FriendsPanel::Items SendLivesPanel::makeItems() const {
  Items items;
  for (const auto& each : Context::friendsModel().gameFriends()) items.push_back(make<SendLifeItem>(each));
  return items;
}

// Friends who may get a life now come first. At least one friend is shown, whatever the game data say.
FriendsPanel::Items SendLivesPanel::choose(Items shuffled) const {
  constexpr int most = CallsMap::MAX_FRIENDS;
  std::ranges::stable_partition(shuffled, [](const auto& item) { return !item->isDisabled; });
  int limit = std::clamp(Context::config()["SEND_LIVES_MAX_FRIENDS"].whole(most), 1, most);
  if (int(shuffled.size()) > limit) shuffled.resize(size_t(limit));
  return shuffled;
}

void SendLivesPanel::onConfirm(const std::vector<std::string>& friendIds) {
  Context::friendsModel().sendLife(friendIds);
}

void SendLivesPanel::onInvite() {
  InviteFriendsPanel::open();
  close();
}

}  // namespace game
