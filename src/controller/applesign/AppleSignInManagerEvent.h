#pragma once

#include "platform/base/Dispatcher.h"

namespace game {

// How a sign-in with Apple has ended. Sent on the root.
struct AppleSignInManagerEvent {
  static constexpr platform::EventType<> ON_APPLE_SIGN_IN_SUCCESS{"onAppleSignInSuccess"};
  static constexpr platform::EventType<> ON_APPLE_SIGN_IN_FAIL{"onAppleSignInFail"};
};

}  // namespace game
