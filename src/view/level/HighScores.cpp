#include "view/level/HighScores.h"

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "controller/LoadController.h"
#include "controller/SetupMap.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "core/utils/AlignUtil.h"
#include "core/utils/ArrayUtil.h"
#include "events/MapEvent.h"
#include "events/UserEvent.h"
#include "model/FriendsModel.h"
#include "model/UserModel.h"
#include "util/Offline.h"
#include "view/friends/InviteFriendsPanel.h"
#include "view/level/HighScoresItem.h"

using namespace platform;

namespace game {

void HighScores::made() {
  Container::made();
  if (!isWide)
    for (const char* place : {"flower1", "flower2"}) _parts.picture(place, "panels/stripFlower");
  if (!Context::isMobile()) _parts.text("txtTitle", Context::langManager().getLang("highScores_title"));
  bool isRow = Context::isMobile() && !isWide;
  _rows = _parts.group("group", isRow ? core::Group::HORIZONTAL_LAYOUT : core::Group::VERTICAL_LAYOUT);
  if (Context::isMobile() && (!Context::isFBConnected() || !Context::isOnline()))
    addConnectButton();
  else if (InviteFriendsPanel::isOffered())
    addInviteButton();
  Context::dispatcher()->on<&HighScores::fill>(UserEvent::FRIENDS_CHANGE, *this);
  if (!Context::loadController().FBDataLoaded()) Context::loadController().loadFBData();
  fill();
}

void HighScores::addConnectButton() {
  bool isOnline = Context::isOnline();
  _parts.text("txtConnect",
              Context::langManager().getLang(isOnline ? "highScores_facebook" : "highScores_offline"));
  if (!isOnline) return;
  std::string name = Context::isRegisteredGuest() ? "connectGuestButton" : "connectButton";
  auto button =
      _parts.button(name, "panels/" + name, {*this, [this] { connect(); }}, "button_connect_facebook");
  Context::setupMap().addFBLogo(button->container(), {50, 50},
                                core::LayoutManager::askPoint("HighScores.logo").value_or(Point()));
}

void HighScores::addInviteButton() {
  _parts.button("inviteAllBack", "panels/inviteAllBack", {*this, [] { InviteFriendsPanel::open(); }});
  _parts.button("inviteAllButton", "panels/smallBlueButton", {*this, [] { InviteFriendsPanel::open(); }},
                "highScores_invite");
}

// What the map was still to show belongs to the guest.
void HighScores::connect() {
  if (!Context::isOnline()) return tellOffline();
  Context::dispatcher()->send(MapEvent::CLEAR_PENDING_EVENTS);
  _closePanel();
  Context::userModel().loginUser();
}

void HighScores::fill() {
  if (!Context::isFBConnected()) return;
  constexpr size_t most = 5;
  const FriendsModel& model = Context::friendsModel();
  auto people = model.getTopScoresProvider(_level);
  for (auto& each : core::ArrayUtil::shuffle(model.getFriendsToInvite())) people.push_back(std::move(each));
  if (people.size() > most) people.resize(most);
  _rows->removeAll(true);
  for (const auto& each : people) _rows->add(make<HighScoresItem>(_rows->count() + 1, each, _level));
  if (Context::isMobile() && !isWide && !InviteFriendsPanel::isOffered())  // nothing stands beside them
    core::AlignUtil::center(core::AlignUtil::stageRect(), *_rows);
}

}  // namespace game
