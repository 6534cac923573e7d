#include <algorithm>

#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "controller/GameApp.h"
#include "core/service/ServerQueue.h"
#include "core/utils/ArrayUtil.h"
#include "events/HelperEvent.h"
#include "model/FriendsModel.h"
#include "model/HelpersModel.h"
#include "model/LivesModel.h"

using namespace platform;

namespace game {

void HelpersModel::registerMessages(const Value& requests) {
  _messages.clear();
  if (requests.isNone()) return;
  for (const Value& request : core::ArrayUtil::toArray(requests)) {
    const Value &data = request["data"], &to = request["to"], &from = request["from"];
    if (!data["gift"]) continue;
    auto message = std::make_shared<MessageVO>();
    message->fromObject(Value::map({{"requestId", request["id"]},
                                    {"gift", data["gift"]},
                                    {"quantity", data["qty"]},
                                    {"targetName", to["name"]},
                                    {"targetId", to["id"]},
                                    {"senderName", from["name"]},
                                    {"senderId", from["id"]}}));
    _messages.push_back(std::move(message));
  }
  Context::dispatcher()->send(HelperEvent::MESSAGES_CHANGE);
}

int HelpersModel::giftsPendingAccept() const {
  return int(std::ranges::count(_messages, false, &MessageVO::accepted));
}

bool HelpersModel::maxReached(std::string_view gift) const {
  const LivesModel& lives = Context::livesModel();
  if (gift == LIFE_GIFT) return lives.hasMaximumLives() || lives.hasUnlimitedLives();
  HelperPtr helper = getHelper(gift);
  return helper && helper->amount >= Context::config()["MAX_GIFT_AMOUNT"].number(INFINITY);
}

// One, whatever quantity the request names.
void HelpersModel::acceptGift(const std::string& gift, const std::string& requestId) {
  for (const auto& message : _messages)
    if (message->requestId == requestId) message->accepted = true;
  if (gift == LIFE_GIFT) Context::livesModel().addLife();
  if (HelperPtr helper = getHelper(gift)) {
    ++helper->amount;
    helper->cooldown = helper->params["coolDown"].whole();
    Context::dispatcher()->send(HelperEvent::HELPERS_DATA_CHANGE);
    store();
    Context::serverQueue().enqueueCall("HelpersService", "addHelper", {gift});
  }
  Context::dispatcher()->send(HelperEvent::COOLDOWN_TICK);
  Context::callsMap().deleteApprequests(Value::list({requestId}));
}

void HelpersModel::sendGiftBack(std::shared_ptr<MessageVO> message) {
  std::erase(_messages, message);
  if (message->gift == LIFE_GIFT)
    Context::friendsModel().sendLife({message->senderId});
  else
    Context::callsMap().sendGifts(message->gift, Value::list({message->senderId}));
  Context::dispatcher()->send(HelperEvent::MESSAGES_CHANGE);
}

void HelpersModel::addHelperForcedByAd(const std::string& name) {
  _forcedByAd.push_back(name);
  _lastForcedByAd = name;
}

bool HelpersModel::isHelperForcedByAd(std::string_view name) const {
  return std::ranges::find(_forcedByAd, name) != _forcedByAd.end();
}

void HelpersModel::clearHelperForcedByAd(std::string_view name) {
  if (auto found = std::ranges::find(_forcedByAd, name); found != _forcedByAd.end()) _forcedByAd.erase(found);
}

void HelpersModel::clearHelpersForcedByAd() {
  _forcedByAd.clear();
  _lastForcedByAd.clear();
}

}  // namespace game
