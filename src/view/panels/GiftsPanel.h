#pragma once

#include "core/ui/Panel.h"

namespace game {

// Gifts from friends and for them.
class GiftsPanel : public core::Panel {};

}  // namespace game
