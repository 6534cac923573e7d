#include "controller/GameApp.h"
#include "controller/LoadController.h"
#include "controller/MobileCallsMap.h"
#include "controller/MobileLoadController.h"
#include "core/managers/StorageManager.h"
#include "core/service/ServerQueue.h"
#include "core/utils/LogUtil.h"
#include "core/utils/ObjectUtil.h"
#include "events/OpenPanelEvent.h"
#include "model/FriendsModel.h"
#include "model/HelpersModel.h"
#include "model/PlayerStore.h"
#include "model/UserModel.h"
#include "platform/Machine.h"
#include "platform/base/Json.h"
#include "platform/extensions/Extensions.h"

using namespace platform;

namespace game {
namespace {

constexpr int merged = 700;  // the server's status

SocialNetwork* network() {
  SocialNetwork* social = machine().extensions ? machine().extensions->social.get() : nullptr;
  return social && social->supported() ? social : nullptr;
}

void permitPosts(bool permitted) {
  Context::callsMap().hasPublishPermission(permitted);
  Context::callsMap().executePendingOGCalls();
}

void logFailedMerge(Value record) { core::LogUtil::logRemotely(record, Context::userModel().userId(), true); }

}  // namespace

void UserModel::startFacebookAPI() {
  if (SocialNetwork* social = network()) {
    social->start(SetupMap::FACEBOOK_APP_ID);
    social->on<&UserModel::onFBLoggedIn>(SocialNetwork::SESSION_OPENED, *this);
    social->on<&UserModel::onLoggedOut>(SocialNetwork::SESSION_CLOSED, *this);
    social->on<&UserModel::onLoginFailed>(SocialNetwork::SESSION_CANCELLED, *this);
    social->on<&UserModel::onLoginFailed>(SocialNetwork::SESSION_FAILED, *this);
    social->on(SocialNetwork::PUBLISH_COMPLETED, {*this, [] { permitPosts(true); }});
    social->on(SocialNetwork::PUBLISH_CANCELLED, {*this, [] { permitPosts(false); }});
    social->on(SocialNetwork::PUBLISH_FAILED, {*this, [] { permitPosts(false); }});
  }
  // On a desktop he has signed in without it.
  if (SetupMap::MOBILE_SIMULATOR_TESTING && !_userId.empty() && !Context::isUnidentified())
    _token = Context::storageManager().userData()["token"].text();
}

void UserModel::requestPublishPermissions(const std::vector<std::string>& permissions) {
  if (SocialNetwork* social = network()) social->askToPublish(permissions);
}

void UserModel::loginUser() {
  Context::dispatcher()->send(OpenPanelEvent::CONNECTING_PANEL);
  _isExplicit = true;
  SocialNetwork* social = network();
  if (SetupMap::MOBILE_SIMULATOR_TESTING)
    machine().clock.after(1, {*this, [this] { onFBLoggedIn(); }});
  else if (!social)
    onLoginFailed();
  else if (isFacebookAuthenticated())
    onFBLoggedIn();
  else
    social->openSession(SetupMap::FACEBOOK_PERMISSIONS_FB);
}

void UserModel::logoutUser() {
  _isExplicit = true;
  SocialNetwork* social = network();
  if (SetupMap::MOBILE_SIMULATOR_TESTING || !social)
    onLoggedOut();
  else
    social->closeSession();
}

void UserModel::onFBLoggedIn() {
  if (SetupMap::MOBILE_SIMULATOR_TESTING) return logIn(DebugData::FBID, DebugData::TOKEN);
  // At the start a phone reports a guest's session, too, while the server is being asked for the guest. Both
  // answers would mix: MobileLoadController signs him in afterwards.
  if (!_isExplicit && Context::isRegisteredGuest()) return;
  SocialNetwork* social = network();
  auto access = social ? social->token() : std::nullopt;
  access ? logIn(access->userId, access->text) : onLoginFailed();
}

// What a guest has goes over to his account, also before he has won a level: he may have bought something. So
// the server first has to hear of all that.
void UserModel::logIn(const std::string& id, const std::string& token) {
  if (id.empty()) return onLoginFailed();
  if (!Context::isRegisteredGuest()) return changeAccount(id, token);
  PlayerStore::save("isSigningIn", true);
  auto onTold = [this, id, token](const Value& answer) {
    if (!Context::serverQueue().hasCallsInQueue()) return mergeGuest(id, token);
    answer["status"] == "ok" ? logIn(id, token) : onLoginFailed();  // no network, or he is refused
  };
  Context::serverQueue().loadCallsFromDisk({*this, onTold});
}

// The device keeps the guest until the server has answered, and his calls wait (InjectorMap). Where that
// fails he stays the guest, so that nothing is lost and he may try again.
void UserModel::mergeGuest(const std::string& id, const std::string& token) {
  if (_userId == id) return;  // the server is being asked: a phone may report his session twice
  std::string guestId = std::exchange(_userId, id);
  _token = token;
  Context::callsMap().addStatsEvent("mobile_merge", Value::map({{"guestId", guestId}}));
  Context::callsMap().sendStatsEvents();
  auto fail = [this, guestId](const Value& record, const std::string& error = {}) {
    logFailedMerge(record);
    _userId = guestId;
    failLogin(error);
  };
  auto onReply = [=, this](std::string_view text) {
    auto reply = parseJson(text);
    Value status = reply ? (*reply)["mergeStatus"] : Value();
    bool isMerged = core::ObjectUtil::toInt(status) == merged;
    if (isMerged && Context::serverQueue().hasCallsInQueue()) {  // what has come meanwhile goes over, too
      _userId = guestId;
      return logIn(id, token);
    }
    if (isMerged) {
      if (_user) _user->username.clear();  // until the account's record comes, no guest's is stored
      return changeAccount(id, token);
    }
    if (reply) PlayerStore::save("isSigningIn", nullptr);  // else nobody knows what the server has done
    bool isBusy = reply && (*reply)["busy"].boolean();     // with too many new players
    fail(Value::map({{"type", "Merge Error"}, {"status", status}}), isBusy ? "alert_serverError_busy" : "");
  };
  auto onError = [fail] { fail(Value::map({{"type", "Merge Error - Network failure"}})); };
  Context::mobileCallsMap()->mergeGuestToFB(guestId, {*this, onReply}, {*this, onError});
}

void UserModel::changeAccount(const std::string& id, const std::string& token) {
  setFacebookId(id);
  setToken(token);
  mergedProfile = true;
  _isExplicit = false;
  Context::dispatcher()->send(UserEvent::USER_LOGIN);
  Context::mobileLoadController()->loadInitEndpoint();
}

void UserModel::onLoggedOut() {
  _token.clear();
  if (SetupMap::MOBILE_SIMULATOR_TESTING) PlayerStore::save("token", nullptr);
  Context::friendsModel().registerFacebookFriends({});
  Context::helpersModel().registerMessages({});
  Context::loadController().clearFBData();
  if (std::exchange(_isExplicit, false))
    Context::dispatcher()->send(UserEvent::USER_LOGOUT);
  else if (!Context::isRegisteredGuest())
    Context::mobileLoadController()->loadInitEndpoint();
}

void UserModel::failLogin(const std::string& error) {
  Context::dispatcher()->send(UserEvent::USER_LOGIN_FAILED, {.error = error});
  onLoggedOut();
}

}  // namespace game
