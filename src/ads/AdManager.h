#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "ads/vo/AdTriggerVO.h"
#include "platform/base/Owner.h"
#include "platform/base/Value.h"

namespace game {

class IAdAdapter;

// Offers adverts, each at its own occasion (a trigger), and tells when one has been watched. The reward is
// given by the caller of `tryToShowAd`. The server sends the list of triggers.
class AdManager : public platform::Owner {
 public:
  using Value = platform::Value;
  // Makes the service that shows adverts, anew for each list; null: the phone's.
  inline static std::shared_ptr<IAdAdapter> (*makeAdapter)(AdManager& manager) = nullptr;

  void justInitializeMe() { _initialized = true; }
  void loadConfig(const Value& placements);
  bool active() const { return _active; }  // the server has sent a list

  bool isAdReadyForTrigger(std::string_view trigger) const;
  bool offers(std::string_view trigger) const;  // the advert is ready, and this device has adverts
  // `triggerData` names the `trigger`, and comes back with AD_SHOWN or AD_DISMISSED, maybe before this
  // returns. `onEarned` runs when this advert has been watched.
  void tryToShowAd(const Value& triggerData, const platform::Call<>& onEarned = {});
  std::shared_ptr<AdTriggerVO> getTriggerByName(std::string_view name) const;  // null when there is none
  Value getTriggerProp(std::string_view name, const std::string& propName) const;
  bool isTriggerRewardsContains(std::string_view name, std::string_view rewardName) const;  // in its awards
  void startTriggerToWait(std::string_view name);  // as if its advert had been shown
  bool isEnableAfterLevel() const;  // the player has passed the level from which the list counts

  // Of the advert that is under way; none without one.
  const Value& activatedTriggerData() const { return _activatedTriggerData; }
  void activatedTriggerData(const Value& data) { _activatedTriggerData = data; }
  // The adapter tells how the advert has ended.
  void rewardUserForWatching();
  void userDismissedAd();

 protected:
  void onDispose() override;

 private:
  void onTick();
  void showAfterLevel();

  std::map<std::string, std::shared_ptr<AdTriggerVO>, std::less<>> _triggers;
  std::shared_ptr<IAdAdapter> _adapter;
  Value _activatedTriggerData;
  platform::Call<> _onEarned;  // of the same advert
  int _enableAfterLevel = 0;
  bool _initialized = false, _active = false;
};

}  // namespace game
