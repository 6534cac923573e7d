#pragma once

#include "platform/base/Dispatcher.h"
#include "platform/base/Value.h"

namespace game {

// An advert is due, or has ended.
struct AdEvent {
  using Type = platform::EventType<AdEvent>;
  static constexpr Type SHOW_AD_AFTER_LEVEL{"AdEvent::showAdAfterLevel"};
  static constexpr Type AD_SHOWN{"AdEvent::adShown"};  // the reward is earned
  static constexpr Type AD_DISMISSED{"AdEvent::adDismissed"};

  platform::Value triggerData;  // what the advert was asked for with
};

}  // namespace game
