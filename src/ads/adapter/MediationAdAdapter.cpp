#include "ads/adapter/MediationAdAdapter.h"

#include "ads/AdManager.h"
#include "platform/Machine.h"
#include "platform/base/Log.h"
#include "platform/extensions/Extensions.h"

using namespace platform;

namespace game {
namespace {

Adverts* service() { return machine().extensions ? machine().extensions->adverts.get() : nullptr; }

}  // namespace

void MediationAdAdapter::initialize(bool fullWork) {
  Adverts* adverts = service();
  if (!adverts) return;
  adverts->on<&MediationAdAdapter::onWatched>(Adverts::INTERSTITIAL_SHOWN, *this);
  adverts->on<&MediationAdAdapter::onInterstitialDismissed>(Adverts::INTERSTITIAL_DISMISSED, *this);
  adverts->on<&MediationAdAdapter::onWatched>(Adverts::REWARDED_COMPLETED, *this);
  adverts->on<&MediationAdAdapter::onRewardedDismissed>(Adverts::REWARDED_DISMISSED, *this);
  for (const auto& notice : {Adverts::BANNER_READY, Adverts::INTERSTITIAL_READY, Adverts::INTERSTITIAL_FAILED,
                             Adverts::REWARDED_READY, Adverts::REWARDED_FAILED, Adverts::REWARDED_SHOWN})
    adverts->on<&MediationAdAdapter::onNotice>(notice, *this);
  adverts->start(CONFIGURATION);
  if (!fullWork) return;
  adverts->loadRewarded();
  adverts->loadInterstitial();
}

bool MediationAdAdapter::isRewardedReady() const { return service() && service()->rewardedReady(); }
bool MediationAdAdapter::isInterstitialReady() const { return service() && service()->interstitialReady(); }

void MediationAdAdapter::showAd() {
  if (!isRewardedReady()) return;
  service()->showRewarded();
  _userActionRegistered = false;
}

void MediationAdAdapter::showInterstitial() {
  if (!isInterstitialReady()) return;
  service()->showInterstitial();
  _userActionRegistered = false;
}

void MediationAdAdapter::onNotice(const Signal& signal) { log(Level::debug, "adverts", signal.type); }

void MediationAdAdapter::onInterstitialDismissed() {
  service()->loadInterstitial();
  onClosed();
}

void MediationAdAdapter::onRewardedDismissed() {
  service()->loadRewarded();
  onClosed();
}

void MediationAdAdapter::onWatched() {
  if (!std::exchange(_userActionRegistered, true)) _manager.rewardUserForWatching();
}

void MediationAdAdapter::onClosed() {
  if (!std::exchange(_userActionRegistered, true)) _manager.userDismissedAd();
}

}  // namespace game
