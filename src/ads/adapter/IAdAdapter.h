#pragma once

#include "platform/base/Owner.h"

namespace game {

// An advertising service. It tells the AdManager once how each advert has ended.
class IAdAdapter : public platform::Owner {
 public:
  virtual void initialize(bool fullWork = true) = 0;  // false: no adverts are loaded
  virtual bool isRewardedReady() const = 0;
  virtual bool isInterstitialReady() const = 0;
  virtual bool hasAskedUserConsent() const = 0;  // false: the player is asked in place of the first advert
  virtual void askUserConsent() = 0;
  virtual void showAd() = 0;  // a rewarded one
  virtual void showInterstitial() = 0;
};

}  // namespace game
