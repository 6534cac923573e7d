#pragma once

#include "platform/base/Fields.h"
#include "platform/extensions/Extension.h"

namespace platform {

// Adverts that fill the screen. Switch: off, ready, closed (the player closes them before their end), fail.
class Adverts : public Extension {
 public:
  static constexpr EventType<> BANNER_READY{"bannerReady"};
  static constexpr EventType<> INTERSTITIAL_READY{"interstitialReady"},
      INTERSTITIAL_FAILED{"interstitialFailed"};
  static constexpr EventType<> INTERSTITIAL_SHOWN{"interstitialShown"},
      INTERSTITIAL_DISMISSED{"interstitialDismissed"};
  static constexpr EventType<> REWARDED_READY{"rewardedReady"}, REWARDED_FAILED{"rewardedFailed"},
      REWARDED_SHOWN{"rewardedShown"};
  static constexpr EventType<> REWARDED_COMPLETED{"rewardedCompleted"},
      REWARDED_DISMISSED{"rewardedDismissed"};

  struct Configuration {
    std::string applicationAndroid, applicationIOS, interstitialAndroid, interstitialIOS, rewardedAndroid,
        rewardedIOS;
    std::string userConsent = "1", subjectToGDPR = "1";
    void fields(Fields& f) {
      f("applicationAndroid", applicationAndroid), f("applicationIOS", applicationIOS);
      f("interstitialAndroid", interstitialAndroid), f("interstitialIOS", interstitialIOS);
      f("rewardedAndroid", rewardedAndroid), f("rewardedIOS", rewardedIOS);
      f("userConsent", userConsent), f("subjectToGDPR", subjectToGDPR);
    }
  };

  using Extension::Extension;
  virtual void start(const Configuration&) { record("start"); }
  virtual void loadInterstitial() {
    load("loadInterstitial", _interstitial, INTERSTITIAL_READY, INTERSTITIAL_FAILED);
  }
  virtual void loadRewarded() { load("loadRewarded", _rewarded, REWARDED_READY, REWARDED_FAILED); }
  virtual bool interstitialReady() const { return _interstitial; }
  virtual bool rewardedReady() const { return _rewarded; }
  virtual void showInterstitial();
  virtual void showRewarded();

  double seconds = 5;  // how long the stand-in's adverts last

 private:
  void load(const char* name, bool& ready, const EventType<>& loaded, const EventType<>& failed);
  bool _interstitial = false, _rewarded = false;
};

}  // namespace platform
