#include "view/map/MapGreeting.h"

#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "core/utils/StringUtil.h"
#include "events/OpenAlertEvent.h"
#include "events/OpenPanelEvent.h"
#include "events/Openings.h"
#include "model/FriendsModel.h"
#include "model/TournamentSystem.h"
#include "model/UserModel.h"
#include "view/app/UpdateAppAlert.h"

using platform::Value;

namespace game {
namespace {

constexpr int FRIENDS_FROM = 3;  // levels that a player has won before he is asked for friends

bool isNewer(const std::string& version) {
  using core::StringUtil;
  return !version.empty() &&
         StringUtil::getVersionNumber(version) > StringUtil::getVersionNumber(SetupMap::VERSION);
}

bool open(const OpenPanelEvent::Type& panel, bool& wasOpened) {
  wasOpened = true;
  Context::dispatcher()->send(panel);
  return true;
}

}  // namespace

bool MapGreeting::open() {
  const UserModel& user = Context::userModel();
  const Value& config = Context::config();
  bool isExperienced = user.getMaxCompletedLevel() >= FRIENDS_FROM;
  // Friends wait while a lesson about something new is due.
  bool mayAsk = Context::isFBConnected() && !user.questsAreNew() && !Context::tourneySystem().isNew();
  if (!_welcomed && Context::isRegisteredGuest() && Context::isOnline() && isExperienced &&
      game::open(OpenPanelEvent::WELCOME_PANEL, _welcomed))
    return true;
  if (!_invited && !SetupMap::FIRST_RUN && mayAsk && config["INVITE_FRIENDS_AT_START"] &&
      game::open(OpenPanelEvent::INVITE_FRIENDS_PANEL, _invited))
    return true;
  return !_askedForLives && mayAsk && isExperienced && config["SEND_LIVES_LEVELS"]["showAtStart"] &&
         Context::friendsModel().areFriendsForLives() &&
         game::open(OpenPanelEvent::SEND_LIVES_PANEL, _askedForLives);
}

bool MapGreeting::openUpdate() {
  if (_updateTold) return false;
  UpdateApp update;
  bool hasStore = !UpdateAppAlert::storePage().empty();  // else nobody could update
  if (hasStore && isNewer(SetupMap::MIN_REQUIRED_VERSION))
    update.type = "forcedUpdate";
  else if (hasStore && isNewer(SetupMap::RECOMMENDED_VERSION))
    update.type = "recommendedUpdate";
  else if (!SetupMap::NOTIFICATION.isNone())
    update = {"notification", std::exchange(SetupMap::NOTIFICATION, {})};
  else
    return false;
  Context::dispatcher()->send(OpenAlertEvent::UPDATE_APP_ALERT, {.initObj = with(update)});
  return _updateTold = true;
}

}  // namespace game
