#include "controller/MobileCallsMap.h"

#include "controller/Context.h"
#include "core/managers/LangManager.h"
#include "core/service/ScriptCaller.h"
#include "core/utils/DisplayUtil.h"
#include "model/ProductsModel.h"
#include "model/UserModel.h"
#include "platform/Machine.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/extensions/Extensions.h"

using namespace platform;
using core::DisplayUtil;
using core::ScriptCaller;

namespace game {
namespace {

std::string platformName() { return SetupMap::PLATFORM == "Amazon" ? "aws" : SetupMap::PLATFORM; }

void post(const std::string& path, const std::string& platform, const Value& variables,
          const MobileCallsMap::Callback& callback, const Call<>& error) {
  log(Level::debug, "calls", path + " " + platform);
  ScriptCaller::call(SetupMap::API_PATH + path, callback, error, variables);
}

void addDevice(Value& variables) {
  auto device = DisplayUtil::getMobileDeviceInfo();
  variables.set("os", device.os);
  variables.set("manufacturer", device.manufacturer);
  variables.set("model", device.model);
}

}  // namespace

bool MobileCallsMap::ask(SocialNetwork::Request request, const Value& friends) {
  if (!machine().extensions || !Context::userModel().isFacebookAuthenticated()) return false;
  take(friends, request.recipients);
  SocialNetwork& social = *machine().extensions->social;
  for (const auto& end :
       {SocialNetwork::REQUEST_COMPLETED, SocialNetwork::REQUEST_CANCELLED, SocialNetwork::REQUEST_FAILED})
    social.on<&MobileCallsMap::onDialogEnd>(end, *this);
  social.request(request);
  return true;
}

void MobileCallsMap::onDialogEnd(const Signal& signal) { log(Level::debug, "friends", signal.type); }

void MobileCallsMap::initMobi(const Callback& callback, const Call<>& error) {
  const UserModel& user = Context::userModel();
  std::string platform = platformName();
  Value variables = Value::map({{"userId", user.userId()},
                                {"kochava_device_id", Context::productsModel().getAttributionDeviceId()},
                                {"token", user.token()},
                                {"platform", platform},
                                {"ver", SetupMap::VERSION},
                                {"country", machine().device.country},
                                {"hash", SetupMap::USE_DEBUG_HASH ? SetupMap::DEBUG_HASH : signUser()}});
  addDevice(variables);
  post("/initMobi", platform, variables, callback, error);
}

void MobileCallsMap::initMobiGuest(const Callback& callback, const Call<>& error) {
  std::string platform = SetupMap::MOBILE_SIMULATOR_TESTING ? "Android" : platformName();
  Value variables = Value::map({{"userId", Context::isUnidentified() ? "" : Context::userModel().userId()},
                                {"kochava_device_id", Context::productsModel().getAttributionDeviceId()},
                                {"platform", platform},
                                {"ver", SetupMap::VERSION},
                                {"mac", SetupMap::SKIP_MAC_SENDING ? "" : DisplayUtil::getMACAddress()},
                                {"hash", SetupMap::USE_DEBUG_HASH ? SetupMap::DEBUG_HASH : signGuest()}});
  addDevice(variables);
  post("/initMobiGuest", platform, variables, callback, error);
}

void MobileCallsMap::mergeGuestToFB(const std::string& guestId, const Callback& callback,
                                    const Call<>& error) {
  const UserModel& user = Context::userModel();
  std::string platform = platformName();
  post("/mergeGuestToFb", platform,
       Value::map({{"userId", user.userId()},
                   {"guestId", guestId},
                   {"token", user.token()},
                   {"hash", signUser()},
                   {"platform", platform}}),
       callback, error);
}

bool MobileCallsMap::inviteFriends(Value friends) {
  cutFriends(friends);
  std::string text = Context::langManager().getLang("fbDialog_invite_message");
  return ask({.title = text, .message = text}, friends);
}

void MobileCallsMap::sendGifts(const std::string& gift, Value friends) {
  cutFriends(friends);
  std::string text = Context::langManager().getLang("fbDialog_sendGift_title");
  Value data = Value::map({{"data", Value::map({{"gift", gift}, {"qty", 1}})}});
  ask({.title = text,
       .message = text,
       .action = "ActionTypeSend",
       .objectId = GIFT_OBJECTS[gift].text(),
       .data = writeJson(data, JsonStyle::spaced)},
      friends);
}

bool MobileCallsMap::canRate() const {
  return machine().extensions && machine().extensions->rating->supported();
}

void MobileCallsMap::rateGame() {
  if (!canRate()) return;
  machine().extensions->rating->show();
  addStatsEvent("rating", Value::map({{"rated", 1}}));
  sendStatsEvents();
}

}  // namespace game
