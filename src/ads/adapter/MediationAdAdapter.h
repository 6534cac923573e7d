#pragma once

#include "platform/extensions/Adverts.h"

namespace game {

class AdManager;

// Keeps an advert of each kind loaded, and reports once how each one that was shown has ended.
class MediationAdAdapter : public platform::Owner {
 public:
  inline static platform::Adverts::Configuration CONFIGURATION;  // the service's ids for this game

  explicit MediationAdAdapter(AdManager& manager) : _manager(manager) {}
  void initialize(bool fullWork);  // else no advert is ever loaded
  bool isRewardedReady() const;
  bool isInterstitialReady() const;
  void showAd();
  void showInterstitial();

 private:
  void onInterstitialDismissed();
  void onRewardedDismissed();
  void onWatched();
  void onClosed();

  AdManager& _manager;
  bool _userActionRegistered = false;
};

}  // namespace game
