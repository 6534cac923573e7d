#include "view/game/elements/Stone.h"

#include "core/managers/LayoutManager.h"
#include "core/utils/ObjectUtil.h"
#include "view/game/Board.h"
#include "view/game/BoardConfig.h"

using namespace platform;

namespace game {

void Stone::chip() {
  auto color = core::LayoutManager::ask("Colors.txtStoneColors." + type());
  burst("effects/stoneBreak", 24, phoneScale(1.2, 1), {3, 1})->tint =
      uint32_t(core::ObjectUtil::toInt(color, 0xffffff));
}

void Stone::type(Kind value) {
  if (gem && type() != STONE_TYPE) chip();
  Gem::type(value);
}

void Stone::playIdle() {
  if (!_glow) {
    _glow = clip("effects/runeGlow", 18);
    _glow->blend = Blend::screen;
    _glow->on(MovieClip::COMPLETE, {*this, [this] { _glow->removeFromParent(); }});
  }
  add(_glow);
  _glow->stop();
  _glow->play();
  Obstacle::playIdle();
}

void Stone::remove() {
  if (!beginRemoval()) return;
  chip();
  hidePicture();
  disposeAfter(BoardConfig::STONE_DESTROY_DELAY);
}

}  // namespace game
