/*
 * Carries up to four pieces of a two by two block to their neighbouring slots in one turn.
 * rotateGems starts the tweens and reports an action to the board's state, and placeGems, run by a
 * timer, writes the grid, ends the action and starts the engine. Until then the grid still holds
 * the pieces at their old slots. Both take their moves from steps(), so picture and grid agree.
 */
#include "view/game/GemSpinner.h"

#include <array>
#include <numbers>
#include <set>

#include "core/utils/AlignUtil.h"
#include "view/game/elements/Mole.h"
#include "view/game/systems/BoardUtils.h"

using namespace platform;

namespace game {
namespace {

// The rest is longer than the turn, so the tweens have run out before placeGems sets the pieces
// down.
constexpr double TURN_TIME = 1, REST_DELAY = 1.1;
constexpr std::array<Slot, 4> GEMS_MATRIX{{{0, 0}, {0, 1}, {1, 1}, {1, 0}}};  // clockwise

Point placeOf(double row, double column) {
  return {column * Gem::GEM_SLOT_SIZE.x, row * Gem::GEM_SLOT_SIZE.y};
}

}  // namespace

void GemSpinner::made() {
  Image::made();
  region(BoardUtils::instance->getCTexture("gems/" + std::string(type)));
  core::AlignUtil::pivotCenter(*this, false);
  x = (column + 1) * Gem::GEM_SLOT_SIZE.x;
  y = (row + 1) * Gem::GEM_SLOT_SIZE.y;
}

std::array<GemSpinner::Step, 4> GemSpinner::steps() const {
  std::array<Step, 4> steps;
  for (size_t i = 0; i < steps.size(); ++i) {
    auto place = [this](Slot offset) { return Slot{row + offset.row, column + offset.column}; };
    // One place on is clockwise, three on is one back: from {0, 0} the first goes to {0, 1}, the
    // other to {1, 0}.
    steps[i] = {place(GEMS_MATRIX[i]), place(GEMS_MATRIX[(i + (type == SPIN_CW ? 1 : 3)) % 4])};
  }
  return steps;
}

void GemSpinner::rotateGems() {
  Board& board = BoardUtils::instance->getBoard();
  _isRotating = true;
  board.state.actionStarted();
  for (auto [from, to] : steps()) {
    const GemPtr& gem = board.gemsMatrix.get(from.row, from.column);
    if (!gem) continue;
    // Stays set until placeGems clears it.
    gem->pawned = true;
    // A quarter of a circle, as far from the middle as it stands.
    Point start = placeOf(from.row, from.column), end = placeOf(to.row, to.column);
    // half leads from the centre to the middle of the straight line between both places. Stretched
    // to the corner's distance it gives the top of the arc: with slots of 60 by 60, 30 becomes
    // about 42.4.
    Point centre = placeOf(row + 0.5, column + 0.5), half = (start + end) * 0.5 - centre;
    Point top = centre + half * ((start - centre).length() / half.length());
    machine().tweens.along(*gem, TURN_TIME, {&gem->x, &gem->y, {top, end}});
  }
  double quarter = std::numbers::pi / 2;
  machine().tweens.to(*this, TURN_TIME, {{&rotation, type == SPIN_CW ? quarter : -quarter, true}});
  machine().tweens.after(REST_DELAY, {*this, [this] { placeGems(); }});
}

// All four slots turn, empty ones too. A piece that was removed on the way leaves an empty slot.
void GemSpinner::placeGems() {
  Board& board = BoardUtils::instance->getBoard();
  std::array<GemPtr, 4> gems;
  // All four are read before one is written, since a step's target is another step's source.
  for (size_t i = 0; auto [from, to] : steps()) gems[i++] = board.gemsMatrix.get(from.row, from.column);
  for (size_t i = 0; auto [from, to] : steps()) {
    GemPtr& gem = gems[i++];
    if (gem && gem->removed()) gem = nullptr;
    board.gemsMatrix.set(to.row, to.column, gem);
    if (!gem) continue;
    gem->row = to.row, gem->column = to.column;
    gem->pawned = false;
    gem->centerGem();
  }
  turnHoles(gems);
  _isRotating = false;
  board.state.actionEnded();
  board.state.obstaclesHasLaunched = false;  // now the other obstacles have their turn
  BoardUtils::instance->dispatchBoardEvent(BoardEvent::START_ENGINE);
}

// Moles remember where their holes are.
void GemSpinner::turnHoles(const std::array<GemPtr, 4>& gems) const {
  // Moles can share one list of holes; the set keeps it from being turned twice.
  std::set<std::shared_ptr<Mole::Positions>> families;
  for (const GemPtr& gem : gems)
    if (auto mole = std::dynamic_pointer_cast<Mole>(gem)) families.insert(mole->_positions);
  for (const auto& family : families)
    for (Slot& hole : *family)
      for (auto [from, to] : steps())
        if (from == hole) {
          // Without the break a later step could match the new slot and carry the hole on again.
          hole = to;
          break;
        }
}

}  // namespace game
