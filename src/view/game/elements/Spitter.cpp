#include "view/game/elements/Spitter.h"

#include <numbers>

#include "platform/Machine.h"
#include "view/game/Board.h"
#include "view/game/systems/BoardUtils.h"

using namespace platform;

namespace game {

static constexpr int PAUSE = 3;
static constexpr double SHOOT_TIME = 0.7;

Spitter::Spitter(Board* container, int row, int column, int phase, int, bool rotated)
    : Obstacle(0, container, row, column, SPITTERS[phase >= 1 && phase <= 8 ? size_t(phase) - 1 : 0]),
      _rotated(rotated),
      _direction(type().back() - '1') {
  if (!rotated) gemScale = 0.8;
}

Slot Spitter::getCurrentDirection() const {
  static constexpr Slot STEPS[] = {{-1, 0}, {-1, 1}, {0, 1}, {1, 1}, {1, 0}, {1, -1}, {0, -1}, {-1, -1}};
  return STEPS[_direction];
}

void Spitter::type(Kind value) {
  if (!showSkeleton("spitterAnim", "game16")) return Gem::type(value);
  typeOnly(value);
  _stand = add(
      make<Image>(BoardUtils::instance->getCTexture(_rotated ? "gems/spitterstandR" : "gems/spitterstandS")),
      indexOf(*gem));
  centerInSlot(*_stand);
  gem->rotation = (_direction + 4) * std::numbers::pi / 4;  // at 0 it points down
  if (_rotated) _stand->rotation = gem->rotation;
  showFilling();
  addMovesCounter();
}

void Spitter::showFilling() {
  if (gemArmature) gemArmature->play("fill" + std::to_string(_pause ? 4 - _pause : 3));
}

void Spitter::rotateMe(Call<Spitter&> finishCallback) {
  if (_pause > 0) {
    showFilling();
    --_pause;
    return;
  }
  if (_rotated) {
    playSound("net_turn");
    _direction = (_direction + 1) % 8;
  }
  _pause = PAUSE;
  shoot();
  // The board waits for the end: whatever falls onto the line until then is netted before the next move.
  Board& board = *container();
  board.state.actionStarted();
  finishCallback(*this);
  machine().tweens.after(SHOOT_TIME, {*this, [this, finishCallback] { finishCallback(*this); }});
  machine().tweens.after(SHOOT_TIME, {board, [&board] { board.state.actionEnded(); }});
}

void Spitter::shoot() {
  playSound("net_shoot");
  if (Container* board = parent()) board->indexOf(*this, board->count() - 1);
  if (!gemArmature) return;
  gemArmature->play("shoot");
  if (_rotated)
    for (Node* part : {gem.get(), static_cast<Node*>(_stand.get())})
      machine().tweens.to(*part, 0.2, {{&part->rotation, std::numbers::pi / 4, true}});

  auto projectile = gemArmature->display()->add(clip("effects/cannonprojectile", 12));
  projectile->x = projectile->y = 0;
  projectile->loop = true;
  projectile->play();
  machine().tweens.to(*projectile, 2, {{&projectile->y, 600}});
  machine().tweens.after(SHOOT_TIME, {*projectile, [raw = projectile.get()] { raw->dispose(); }});
}

}  // namespace game
