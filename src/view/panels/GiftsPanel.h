#pragma once

#include "core/ui/Panel.h"

namespace game {

// Gifts from friends and for them.
class GiftsPanel : public core::Panel {
 public:
  inline static bool ENABLE_LIFE_GIFT = false;  // lives are gifts, too
};

}  // namespace game
