#include "view/game/elements/VDoll.h"

#include <algorithm>

#include "core/utils/AlignUtil.h"
#include "view/game/systems/BoardUtils.h"

using namespace platform;

namespace game {

void VDoll::createChildren() {
  if (hits <= 0) return;
  BoardUtils& textures = *BoardUtils::instance;
  _bar = add(make<core::LinearProgress>(textures.getCTexture("gems/vdollhpbar"),
                                        textures.getCTexture("gems/vdollhpmeter"), Point{8, 8}));
  _bar->setLimits(0, hits, hits);
  _bar->scaleX = _bar->scaleY = 0.7;
  core::AlignUtil::centerBottom(Rect{0, 0, GEM_SLOT_SIZE.x, GEM_SLOT_SIZE.y}, *_bar);
}

void VDoll::type(Kind value) {
  if (showSkeleton("vodooAnim", "game17")) {
    typeOnly(value);
    gemArmature->standAtStart("idle");
    idle();
  } else {
    Gem::type(value);
  }
  if (_bar) add(_bar);
  addMovesCounter();
}

bool VDoll::hit(int damage) {
  if (_hitsTaken >= hits) return false;
  if (_hitsTaken + damage <= hits) playSound("voodooHit");
  _hitsTaken = std::min(_hitsTaken + damage, hits);
  _bar->value(hits - _hitsTaken);
  _recentHit = true;
  if (_hitsTaken < hits) return false;
  playSound("voodooDie");
  remove();
  return true;
}

bool VDoll::canMove() { return !std::exchange(_recentHit, false); }

bool VDoll::moveTo(int row, int column, Landed onComplete, double time, double delay, Ease) {
  if (gemArmature) gemArmature->play("jump");
  return Obstacle::moveTo(row, column, std::move(onComplete), time, delay, ease::linear);
}

void VDoll::remove() {
  if (!beginRemoval()) return;
  if (_bar) _bar->visible(false);
  burst("gems/vdollkill_", 18, 1, {}, 2);
  hidePicture();
  disposeLater();
  playSound("snailDie");
}

void VDoll::onDispose() {
  if (GemPtr below = std::exchange(originalGem, nullptr)) {
    below->clearContainer();
    below->dispose();
  }
  prevGem = nullptr;
  Obstacle::onDispose();
}

}  // namespace game
