#pragma once

#include "core/ui/Alert.h"

namespace game {

// The last moves are gone: more of them for coins or an advert, or the end.
class OutOfMovesAlert : public core::Alert {};

}  // namespace game
