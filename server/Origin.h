#pragma once

#include "platform/base/Value.h"

namespace game {

// Where and when an account came to what others meet. Of what many people share, only a small part may be of
// one origin: whoever makes accounts by the hundred has but one address, or little time.
struct Origin {
  platform::Value address, hour;  // none when they aren't known
};

}  // namespace game
