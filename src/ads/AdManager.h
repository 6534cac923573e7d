#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "ads/vo/AdTriggerVO.h"
#include "platform/base/Owner.h"
#include "platform/base/Value.h"

namespace game {

class MediationAdAdapter;

// Offers adverts, each at its own occasion, and tells when the player has earned the reward. Whoever asked
// for the advert gives it. The server says which occasions there are.
class AdManager : public platform::Owner {
 public:
  using Value = platform::Value;

  void justInitializeMe() { _initialized = true; }
  void loadConfig(const Value& placements);
  bool active() const { return _active; }  // the server has sent a list

  bool isAdReadyForTrigger(std::string_view trigger) const;
  bool offers(std::string_view trigger) const;  // likewise, and this is a device that has adverts
  // The map names the `trigger`, and comes back with AD_SHOWN or AD_DISMISSED. Without an advert that may be
  // before this returns. `onEarned` runs once, and only for this advert.
  void tryToShowAd(const Value& triggerData, const platform::Call<>& onEarned = {});
  std::shared_ptr<AdTriggerVO> getTriggerByName(std::string_view name) const;  // null when there is none

 protected:
  void onDispose() override;

 private:
  friend class MediationAdAdapter;
  void rewardUserForWatching();
  void userDismissedAd();
  void onTick();
  void showAfterLevel();

  std::map<std::string, std::shared_ptr<AdTriggerVO>, std::less<>> _triggers;
  std::shared_ptr<MediationAdAdapter> _adapter;
  Value _activatedTriggerData;  // of the advert that is under way
  platform::Call<> _onEarned;   // likewise
  bool _initialized = false, _active = false;
};

}  // namespace game
