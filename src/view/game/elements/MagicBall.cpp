/*
 * Gives the ball its light and sparkle, and on its end swaps it for a random piece. `breakApart`
 * draws the new piece, leaves the fragments on the board and disposes the ball; the caller then
 * puts the result into the grid.
 */
#include "view/game/elements/MagicBall.h"

#include "controller/Context.h"
#include "core/managers/SoundsManager.h"
#include "core/utils/ArrayUtil.h"
#include "core/utils/DisplayUtil.h"
#include "platform/Machine.h"
#include "view/game/Board.h"
#include "view/game/elements/Blocker.h"
#include "view/game/elements/Stone.h"
#include "view/game/systems/BoardUtils.h"

using namespace platform;

namespace game {

void MagicBall::createChildren() {
  _light = add(make<Image>(BoardUtils::instance->getCTexture("gems/magicLight" + std::to_string(color))), 0);
  centerInSlot(*_light, gemOffset);
}

// Sparkles and pulses without end, from some moment of its first second on.
void MagicBall::idle() {
  // Overrides the usual rhythm: the first call waits up to a second, the next one starts
  // everything and stops the timer. Later calls only restart the sparkle, so the light never gets
  // a second pulse.
  if (!std::exchange(_waited, true)) return idleAfter(machine().random());
  stopIdle();
  if (!_sparkle) {
    _sparkle = clip("effects/magicBallEffect");
    _sparkle->loop = true;
    machine().tweens.to(*_light, 0.5, {{&_light->scaleX, 1.06}, {&_light->scaleY, 1.06}},
                        {.repeat = -1, .yoyo = true});
  }
  add(_sparkle);
  _sparkle->frame(0);
  _sparkle->play();
}

GemPtr MagicBall::breakApart() {
  GemPtr result = content();
  // The fragments belong to the board because they outlive the ball, so they are shifted to its
  // place.
  auto pieces = container()->add(clip("effects/magicBallBreak"));
  pieces->x += x, pieces->y += y;
  core::DisplayUtil::playAndDispose(*pieces);
  Context::soundsManager().playSound("magicBall");
  dispose();
  return result;
}

GemPtr MagicBall::content() const {
  // From 1 to 100: 15 in 100 give a blocker, 17 each kind of stone, and the remaining 34 a special
  // piece in one of the level's colours. A random 0.5 makes 51, a single stone.
  int roll = int(machine().random() * 100 + 1);
  if (roll >= 86) return make<Blocker>(container(), row, column);
  if (roll >= 69) return make<Stone>(container(), row, column, Stone::TRIPLE_STONE_TYPE);
  if (roll >= 52) return make<Stone>(container(), row, column, Stone::DOUBLE_STONE_TYPE);
  if (roll >= 35) return make<Stone>(container(), row, column, Stone::STONE_TYPE);
  int special = core::ArrayUtil::getRandomElement(container()->level().colors);
  return make<Gem>(special, container(), row, column, specialOf(special));
}

}  // namespace game
