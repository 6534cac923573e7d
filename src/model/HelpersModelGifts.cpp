#include <algorithm>

#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "controller/GameApp.h"
#include "core/managers/StorageManager.h"
#include "core/service/ServerQueue.h"
#include "core/utils/ArrayUtil.h"
#include "events/HelperEvent.h"
#include "model/FriendsModel.h"
#include "model/HelpersModel.h"
#include "model/LivesModel.h"

using namespace platform;

namespace game {
namespace {

// Accepted gifts of which the server doesn't know it yet.
Value takenGifts() {
  Value user = Context::storageManager().userData();
  if (!user["takenGifts"].isList()) user.set("takenGifts", Value::list());
  return user["takenGifts"];
}

bool isTaken(const Value& requestId) {
  Value taken = takenGifts();
  return std::ranges::find(taken.items(), requestId) != taken.items().end();
}

}  // namespace

HelpersModel::Helpers HelpersModel::giftHelpers() const {
  Helpers gifts;
  std::ranges::copy_if(_helpers, std::back_inserter(gifts), &HelperVO::allowAsGift);
  return gifts;
}

// What has been accepted stays, to be sent back, though the network doesn't name it any more.
void HelpersModel::registerMessages(const Value& requests) {
  auto known = std::exchange(_messages, {});
  if (requests.isNone()) return;
  for (const Value& request : core::ArrayUtil::toArray(requests)) {
    const Value &data = request["data"], &to = request["to"], &from = request["from"];
    if (!data["gift"]) continue;
    if (isTaken(request["id"])) {
      forgetGift(request["id"].text());
      continue;
    }
    auto same = std::ranges::find(known, request["id"].text(), &MessageVO::requestId);
    if (same != known.end()) {
      if (!(*same)->accepted) _messages.push_back(*same);
      continue;
    }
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
  std::ranges::copy_if(known, std::back_inserter(_messages), &MessageVO::accepted);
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
  auto message = std::ranges::find(_messages, requestId, &MessageVO::requestId);
  if (message != _messages.end() && std::exchange((*message)->accepted, true)) return;
  takenGifts().push(requestId);
  if (gift == LIFE_GIFT) Context::livesModel().addLife();
  if (HelperPtr helper = getHelper(gift)) {
    ++helper->amount;
    helper->cooldown = helper->params["coolDown"].whole();
    Context::dispatcher()->send(HelperEvent::HELPERS_DATA_CHANGE);
    store();
    Context::serverQueue().enqueueCall("HelpersService", "addHelper", {gift});
  }
  Context::dispatcher()->send(HelperEvent::COOLDOWN_TICK);
  Context::storageManager().flushData();
  forgetGift(requestId);
}

void HelpersModel::forgetGift(const std::string& requestId) {
  auto done = [requestId] {
    Value taken = takenGifts();
    for (int i = int(taken.size()) - 1; i >= 0; --i)
      if (taken[i] == requestId) taken.erase(i);
    Context::storageManager().flushData();
  };
  Context::callsMap().deleteApprequests(Value::list({requestId}), {*this, done});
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
