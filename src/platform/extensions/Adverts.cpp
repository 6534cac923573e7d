#include "platform/extensions/Adverts.h"

namespace platform {

void Adverts::showInterstitial() {
  record("showInterstitial");
  if (!std::exchange(_interstitial, false)) return;
  later(INTERSTITIAL_SHOWN);
  later(INTERSTITIAL_DISMISSED, seconds);
}

void Adverts::showRewarded() {
  record("showRewarded");
  if (!std::exchange(_rewarded, false)) return;
  if (setting == "ready") later(REWARDED_COMPLETED, seconds);
  later(REWARDED_DISMISSED, seconds);
}

}  // namespace platform
