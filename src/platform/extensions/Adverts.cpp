#include "platform/extensions/Adverts.h"

namespace platform {

void Adverts::load(const char* name, bool& ready, const EventType<>& loaded, const EventType<>& failed) {
  record(name);
  if (!supported()) return;
  ready = setting != "fail";
  later(ready ? loaded : failed);
}

void Adverts::showInterstitial() {
  record("showInterstitial");
  if (!std::exchange(_interstitial, false)) return;
  later(INTERSTITIAL_SHOWN);
  later(INTERSTITIAL_DISMISSED, seconds);
}

void Adverts::showRewarded() {
  record("showRewarded");
  if (!std::exchange(_rewarded, false)) return;
  later(REWARDED_SHOWN);
  if (setting == "ready") later(REWARDED_COMPLETED, seconds);
  later(REWARDED_DISMISSED, seconds);
}

}  // namespace platform
