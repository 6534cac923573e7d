#pragma once

#include "ads/adapter/IAdAdapter.h"
#include "platform/extensions/Adverts.h"

namespace game {

class AdManager;

// The phone's adverts. Keeps one of each kind loaded.
class MediationAdAdapter : public IAdAdapter {
 public:
  inline static platform::Adverts::Configuration CONFIGURATION;  // the service's ids for this game

  explicit MediationAdAdapter(AdManager& manager) : _manager(manager) {}
  void initialize(bool fullWork) override;
  bool isRewardedReady() const override;
  bool isInterstitialReady() const override;
  bool hasAskedUserConsent() const override { return true; }  // the configuration has the answer
  void askUserConsent() override {}
  void showAd() override;
  void showInterstitial() override;

 private:
  void onNotice(const platform::Signal& signal);  // from which nothing follows
  void onInterstitialDismissed();
  void onRewardedDismissed();
  void onWatched();
  void onClosed();

  AdManager& _manager;
  bool _userActionRegistered = false;
};

}  // namespace game
