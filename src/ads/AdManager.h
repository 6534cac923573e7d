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

// Offers adverts, each at its own occasion, and tells when the player has earned the reward. Whoever asked
// for the advert gives it. The server says which occasions there are.
class AdManager : public platform::Owner {
 public:
  using Value = platform::Value;
  // The service that shows them, made anew for each list; without this the phone's.
  inline static std::shared_ptr<IAdAdapter> (*makeAdapter)(AdManager& manager) = nullptr;

  void justInitializeMe() { _initialized = true; }
  void loadConfig(const Value& placements);
  bool active() const { return _active; }  // the server has sent a list

  bool isAdReadyForTrigger(std::string_view trigger) const;
  bool offers(std::string_view trigger) const;  // likewise, and this is a device that has adverts
  // The map names the `trigger`, and comes back with AD_SHOWN or AD_DISMISSED. Without an advert that may be
  // before this returns. `onEarned` runs once, and only for this advert.
  void tryToShowAd(const Value& triggerData, const platform::Call<>& onEarned = {});
  std::shared_ptr<AdTriggerVO> getTriggerByName(std::string_view name) const;  // null when there is none
  Value getTriggerProp(std::string_view name, const std::string& propName) const;
  bool isTriggerRewardsContains(std::string_view name, std::string_view rewardName) const;  // in its list
  void startTriggerToWait(std::string_view name);  // as if it had been shown
  bool isEnableAfterLevel() const;                 // the list names a level, and the player has passed it

  // The advert that is under way; none when there is no such.
  const Value& activatedTriggerData() const { return _activatedTriggerData; }
  void activatedTriggerData(const Value& data) { _activatedTriggerData = data; }
  // How it has ended, from the adapter.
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
