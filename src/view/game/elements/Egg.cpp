#include "view/game/elements/Egg.h"

#include <numbers>

namespace game {

void Egg::type(Kind value) {
  Gem::type(value);
  if (auto frames = std::dynamic_pointer_cast<platform::MovieClip>(gem)) {
    frames->stop();
    frames->rotation = std::numbers::pi / 2;  // frames show it standing
  }
}

}  // namespace game
