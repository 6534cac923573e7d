#include "controller/CallsMap.h"

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "core/events/ServiceErrorEvent.h"
#include "core/managers/StorageManager.h"
#include "core/service/ScriptCaller.h"
#include "core/service/ServerQueue.h"
#include "core/utils/DisplayUtil.h"
#include "events/OpenPanelEvent.h"
#include "model/UserModel.h"
#include "platform/Machine.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/base/Md5.h"
#include "platform/device/Page.h"
#include "platform/net/OpenAddress.h"

using namespace platform;
using core::AsyncToken;
using core::ScriptCaller;

namespace game {
namespace {

bool callPage(std::string_view function, const std::vector<Value>& arguments = {}) {
  if (Page* page = machine().page) page->call(function, arguments);
  return machine().page;
}

}  // namespace

std::string CallsMap::signUser() {
  const UserModel& user = Context::userModel();
  return md5(user.userId() + user.token() + SetupMap::SECRET_KEY);
}
std::string CallsMap::signGuest() { return md5(SetupMap::SECRET_KEY); }
std::string CallsMap::signStream() {
  const UserModel& user = Context::userModel();
  return md5(user.token() + user.userId());
}

void CallsMap::getFBData(Call<std::string_view> callback) {
  const UserModel& user = Context::userModel();
  ScriptCaller::call(SetupMap::API_PATH + "/getFBData", std::move(callback), {},
                     Value::map({{"userId", user.userId()}, {"token", user.token()}, {"hash", signUser()}}));
}

void CallsMap::deleteApprequests(const Value& requestIds, Call<> onDone) {
  ScriptCaller::call(SetupMap::API_PATH + "/deleteApprequests", {*this, [onDone] { onDone(); }}, {},
                     Value::map({{"requestIdsJSON", writeJson(requestIds)}}));
}

void CallsMap::changeLocale(const std::string& locale) {
  const UserModel& user = Context::userModel();
  core::StorageManager& storage = Context::storageManager();
  Value record = storage.userData();
  record.set("untoldLocale", locale);
  storage.flushData();
  Value variables = Value::map({{"uid", user.userId()},
                                {"lang_code", locale},
                                {"isGuest", !Context::isFBConnected()},
                                {"token", user.token()},
                                {"hash", signUser()}});
  // Some networks answer in the server's place, but not with "ok".
  auto onReply = [record, locale, &storage](std::string_view reply) mutable {
    if (reply != "ok" || record["untoldLocale"] != locale) return;
    record.erase("untoldLocale");
    storage.flushData();
  };
  ScriptCaller::call(SetupMap::API_PATH + "/changeLocale", {*this, onReply}, {}, variables);
}

void CallsMap::takeLocale(const std::string& told) {
  UserModel& user = Context::userModel();
  std::string untold = Context::storageManager().userData()["untoldLocale"].text();
  user.setLocale(untold.empty() ? told : untold);
  if (!untold.empty()) changeLocale(untold);
}

void CallsMap::registerCallbacks() {
  Page* page = machine().page;
  if (!page) return;
  page->offer("likeCallback", {*this, [](const Value& likes) { hasLiked = bool(likes); }});
  page->offer("awsStatsCallback", {*this, [] {}});
  page->offer("passwordCallback",
              {*this, [](const Value& password) { core::RemoteService::PASSWORD = password.text(); }});
  // The server knows a player's ten latest passwords; a tab may have an older one. Calls that wait in the
  // queue are soon sent again.
  auto onCallError = [](const core::ServiceErrorEvent& event) {
    if (event.error["code"] == "Client.Authentication")
      callPage("renewPassword", {Context::userModel().userId()});
  };
  Context::dispatcher()->on(core::ServiceErrorEvent::SERVICE_CALL_ERROR, {*this, onCallError});
  page->offer("permissionsCallback", {*this, [this](const Value& permissions) {
                                        if (permissions.text().find(PUBLISH_PERMISSION) != std::string::npos)
                                          hasPublishPermission(true);
                                        executePendingOGCalls();
                                      }});
}

void CallsMap::getGrantedPermissions() { callPage("getGrantedPermissions"); }
void CallsMap::requestMissingPermissions(const std::string& permissions) {
  callPage("requestMissingPermissions", {permissions});
}
void CallsMap::isUserFan() { callPage("isUserFan"); }

void CallsMap::cutFriends(Value& friends) {
  while (friends.isList() && friends.size() > MAX_FRIENDS) friends.erase(int(friends.size()) - 1);
}

bool CallsMap::inviteFriends(Value friends) {
  Context::fullscreen(false);
  cutFriends(friends);
  return callPage("Zrn_invite_js", {friends});
}

void CallsMap::sendGifts(const std::string& gift, Value friends) {
  Context::fullscreen(false);
  cutFriends(friends);
  callPage("Zrn_send_gifts_js", {gift, friends});
}

void CallsMap::likeMe() {
  callPage("likeMe");
  hasLiked = true;
}

void CallsMap::gotoURL(const std::string& url, const Value& variables, bool openNewWindow) {
  if (auto opened = openAddress(url, variables, openNewWindow); !opened)
    log(Level::warning, "calls", opened.error());
}

void CallsMap::rateGame() {
  gotoURL(RATE_PAGE);
  addStatsEvent("rating", Value::map({{"rated", 1}}));
  sendStatsEvents();
}

void CallsMap::contactUs(const std::string& userName, const std::string& userId) {
  auto device = core::DisplayUtil::getMobileDeviceInfo();
  std::string subject = "Mobile App feedback from " + userName + " (" + userId + ") [" + device.os + ", " +
                        device.manufacturer + " " + device.model + "]";
  if (!Context::isMobile()) subject = "Feedback from " + userName + " (" + userId + ")";
  gotoURL("mailto:" + SetupMap::CONTACT_US_MAIL, Value::map({{"subject", subject}}));
}

// An answer that was stored, even a refusal, counts more than what this run has heard.
bool CallsMap::hasPublishPermission() const {
  Value stored = Context::storageManager().userData()["hasPublishPermission"];
  return stored.isBoolean() ? stored.boolean() : _hasPublishPermission;
}

void CallsMap::hasPublishPermission(bool value) {
  _hasPublishPermission = value;
  core::StorageManager& storage = Context::storageManager();
  storage.userData().set("hasPublishPermission", value);
  storage.flushData();
}

void CallsMap::addPendingOGCall(const std::string& endpoint, const Value& data) {
  _pendingOGCalls = Value::list({Value::map({{"endpoint", endpoint}, {"data", data}})});
  if (hasPublishPermission())
    executePendingOGCalls();
  else
    Context::dispatcher()->send(OpenPanelEvent::PERMISSIONS_PANEL, {.initObj = PUBLISH_PERMISSION});
}

void CallsMap::executePendingOGCalls() {
  if (!hasPublishPermission()) return;
  Value posts = std::exchange(_pendingOGCalls, Value::list());
  for (const Value& post : posts.items())
    ScriptCaller::call(post["endpoint"].text(),
                       {*this, [] { log(Level::debug, "calls", "POST SUCCESSFUL"); }},
                       {*this, [] { log(Level::debug, "calls", "POST ERROR"); }}, post["data"]);
}

core::RemoteService& CallsMap::endGameService() {
  if (!_endGameService) _endGameService = make<core::RemoteService>("EndGameService");
  return *_endGameService;
}

void CallsMap::startEndGame(int seed, int levelCount) {
  Context::serverQueue().enqueueCall("EndGameService", "startEndGame", {seed, levelCount});
}
void CallsMap::completeEndGame(int level, const Value& awards, bool setComplete) {
  Context::serverQueue().enqueueCall("EndGameService", "completeEndGame", {level, awards, setComplete});
}
void CallsMap::failEndGame(int level, bool isClose) {
  Context::serverQueue().enqueueCall("EndGameService", "failEndGame", {level, isClose});
}
void CallsMap::setEndGameExpire(int levelsRemaining, const Call<const Value&>& onResult,
                                const Call<const Value&>& onError) {
  AsyncToken::watch(endGameService().call("setEndGameExpire", levelsRemaining), onResult, onError);
}
void CallsMap::removeEndGameExpire() { endGameService().call("removeEndGameExpire"); }
void CallsMap::setEndGameActive(bool active) { endGameService().call("setEndGameActive", active); }

}  // namespace game
