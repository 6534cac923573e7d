#include "view/game/elements/MovesBomb.h"

#include "controller/Context.h"
#include "core/managers/LayoutManager.h"
#include "core/managers/SoundsManager.h"
#include "core/utils/DisplayUtil.h"
#include "platform/Machine.h"
#include "view/game/Board.h"
#include "view/game/systems/BoardUtils.h"

using namespace platform;

namespace game {

void MovesBomb::made() {
  Gem::made();
  moves(_moves);
}

void MovesBomb::createChildren() {
  std::string style = "GameScreen.txtMovesBomb" + std::to_string(std::max(color, 1));
  _txtMoves = add(core::DisplayUtil::createTextFieldFromStyle(core::LayoutManager::askStyle(style)));
  centerInSlot(*_txtMoves, core::LayoutManager::askPoint(style + ".offsets").value_or(Point()));
}

void MovesBomb::type(Kind value) {
  if (value != MOVES_BOMB_TYPE && _txtMoves) std::exchange(_txtMoves, nullptr)->dispose();
  Gem::type(value);
}

void MovesBomb::moves(int value) {
  _moves = std::max(value, 0);
  if (!_txtMoves) return;
  _txtMoves->text(std::to_string(_moves));
  add(_txtMoves);
  if (_moves >= 4) return;
  if (_pulse) _pulse->kill();
  gem->scaleX = gem->scaleY = gemScale;
  _pulse = machine().tweens.to(*gem, 0.5, {{&gem->scaleX, 1.15}, {&gem->scaleY, 1.15}},
                               {.repeat = 1, .yoyo = true});
}

void MovesBomb::decreaseMoves() {
  if (_moves == 0) return;
  moves(_moves - 1);
  Context::soundsManager().playSound("movesBombTick");
}

void MovesBomb::blow() {
  Board* board = container();
  if (!board || blown) return;
  board->state.actionStarted();
  blown = true;
  double delay = state().empty() ? 0 : 0.3;
  state("");
  machine().tweens.killAll(*gem);
  machine().tweens.to(*gem, MOVES_BOMB_BLOW_DURATION,
                      {{&gem->scaleX, gem->scaleX * 2}, {&gem->scaleY, gem->scaleY * 2}}, {.delay = delay});
  if (_txtMoves) _txtMoves->visible(false);
  board->add(self());
  // The board's own call: it has to know the end also when something else destroys the bomb first.
  auto over = [board, bomb = self()] {
    // One that blew on a stable board leaves a hole to be filled. The obstacles had their turn before.
    if (!board->engineRunning()) board->state.obstaclesHasLaunched = true;
    bomb->remove();
    board->state.actionEnded();
    board->boardUtils->dispatchBoardEvent(BoardEvent::START_ENGINE);
  };
  machine().tweens.after(delay + MOVES_BOMB_BLOW_DURATION, {*board, over});
}

void MovesBomb::remove() {
  if (_removed) return;
  static constexpr uint32_t TINTS[] = {0, 0xee6052, 0xee9750, 0x5fd050, 0x8887dc, 0xec74a7};
  if (_txtMoves) _txtMoves->visible(false);
  auto splash = add(clip("gems/movesbombsplash"));  // a blown one, which is gone at once, takes it with it
  splash->tint = color > 0 && color < int(std::size(TINTS)) ? TINTS[color] : 0;
  core::DisplayUtil::playAndDispose(*splash);
  Gem::remove();
  Context::soundsManager().playSound("movesBombRemoved");
}

}  // namespace game
