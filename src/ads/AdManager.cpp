#include "ads/AdManager.h"

#include <algorithm>

#include "ads/adapter/MediationAdAdapter.h"
#include "ads/event/AdEvent.h"
#include "controller/Context.h"
#include "controller/GameApp.h"
#include "controller/SetupMap.h"
#include "core/service/ServerQueue.h"
#include "core/utils/DisplayUtil.h"
#include "events/ProfileEvent.h"
#include "model/UserModel.h"

using namespace platform;

namespace game {

void AdManager::onDispose() {
  if (_adapter) _adapter->dispose();
}

void AdManager::loadConfig(const Value& placements) {
  if (!_initialized) return;
  if (_adapter) _adapter->dispose();
  _adapter = makeAdapter ? makeAdapter(*this) : make<MediationAdAdapter>(*this);
  _adapter->initialize(!placements.isNone());
  if (placements.isNone()) return;
  _active = true;
  _enableAfterLevel = placements["enableAfterLevel"].whole();
  _triggers.clear();
  for (const Value& row : placements.items()) {
    auto trigger = std::make_shared<AdTriggerVO>(row);
    _triggers[trigger->name] = trigger;
  }
  Context::dispatcher()->on<&AdManager::onTick>(ProfileEvent::TICK, *this);
  Context::dispatcher()->on<&AdManager::showAfterLevel>(AdEvent::SHOW_AD_AFTER_LEVEL, *this);
}

std::shared_ptr<AdTriggerVO> AdManager::getTriggerByName(std::string_view name) const {
  auto found = _triggers.find(name);
  return found == _triggers.end() ? nullptr : found->second;
}

Value AdManager::getTriggerProp(std::string_view name, const std::string& propName) const {
  auto trigger = getTriggerByName(name);
  return trigger ? trigger->toObject()[propName] : Value();
}

bool AdManager::isTriggerRewardsContains(std::string_view name, std::string_view rewardName) const {
  auto trigger = getTriggerByName(name);
  return trigger && std::ranges::any_of(trigger->awards.items(),
                                        [&](const Value& award) { return award.text() == rewardName; });
}

void AdManager::startTriggerToWait(std::string_view name) {
  if (auto trigger = getTriggerByName(name)) trigger->countShow();
}

bool AdManager::isEnableAfterLevel() const {
  return _enableAfterLevel && Context::userModel().getMaxCompletedLevel() >= _enableAfterLevel;
}

void AdManager::onTick() {
  for (const auto& [name, trigger] : _triggers) trigger->tick();
}

bool AdManager::isAdReadyForTrigger(std::string_view name) const {
  auto trigger = getTriggerByName(name);
  if (!_adapter || !trigger) return false;
  if (trigger->position == AdTriggerVO::REWARDED && !_adapter->isRewardedReady()) return false;
  if (trigger->position == AdTriggerVO::INTERSTITIAL && !_adapter->isInterstitialReady()) return false;
  return trigger->isAvailable(Context::userModel().getMaxCompletedLevel());
}

bool AdManager::offers(std::string_view trigger) const {
  return SetupMap::PLATFORM != core::DisplayUtil::OTHER_SYSTEM && _active && isAdReadyForTrigger(trigger);
}

void AdManager::tryToShowAd(const Value& triggerData, const Call<>& onEarned) {
  if (!_adapter) return;
  _activatedTriggerData = triggerData;
  _onEarned = onEarned;
  auto trigger = getTriggerByName(triggerData["trigger"].text());
  if (!trigger) return;
  if (!trigger->adshow)
    rewardUserForWatching();
  else if (!_adapter->hasAskedUserConsent())
    _adapter->askUserConsent();
  else if (trigger->position == AdTriggerVO::REWARDED)
    _adapter->showAd();
  else if (trigger->position == AdTriggerVO::INTERSTITIAL)
    _adapter->showInterstitial();
}

void AdManager::showAfterLevel() { tryToShowAd(Value::map({{"trigger", AdTriggerVO::RETURN_TO_MAP}})); }

void AdManager::rewardUserForWatching() {
  Value triggerData = std::exchange(_activatedTriggerData, {});
  if (triggerData.isNone()) return;
  std::string name = triggerData["trigger"].text();
  startTriggerToWait(name);
  core::ServerQueue::Together seenAndGot(Context::serverQueue());
  Context::serverQueue().enqueueCall("AdsService", "setPlacement", {name});
  std::exchange(_onEarned, {})();
  Context::dispatcher()->send(AdEvent::AD_SHOWN, {triggerData});
}

void AdManager::userDismissedAd() {
  _onEarned = {};
  Context::dispatcher()->send(AdEvent::AD_DISMISSED, {std::exchange(_activatedTriggerData, {})});
}

}  // namespace game
