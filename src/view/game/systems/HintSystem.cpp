#include "view/game/systems/HintSystem.h"

#include "controller/Context.h"
#include "core/utils/ArrayUtil.h"
#include "view/game/systems/BoardUtils.h"
#include "view/game/systems/EndingSystem.h"

using namespace platform;

namespace game {
namespace {

// The slots that hold a line once the move is made, and the two whose pieces change places.
struct LineMove {
  Slot same[3], movable[2];
};
constexpr LineMove LINE_MOVES[] = {
    // a pair in a row
    {{{0, 0}, {0, 1}, {0, -2}}, {{0, -1}, {0, -2}}},
    {{{0, 0}, {0, 1}, {-1, -1}}, {{0, -1}, {-1, -1}}},
    {{{0, 0}, {0, 1}, {1, -1}}, {{0, -1}, {1, -1}}},
    {{{0, 0}, {0, 1}, {0, 3}}, {{0, 2}, {0, 3}}},
    {{{0, 0}, {0, 1}, {-1, 2}}, {{0, 2}, {-1, 2}}},
    {{{0, 0}, {0, 1}, {1, 2}}, {{0, 2}, {1, 2}}},
    // a pair in a column
    {{{0, 0}, {1, 0}, {-2, 0}}, {{-1, 0}, {-2, 0}}},
    {{{0, 0}, {1, 0}, {-1, -1}}, {{-1, 0}, {-1, -1}}},
    {{{0, 0}, {1, 0}, {-1, 1}}, {{-1, 0}, {-1, 1}}},
    {{{0, 0}, {1, 0}, {3, 0}}, {{2, 0}, {3, 0}}},
    {{{0, 0}, {1, 0}, {2, -1}}, {{2, 0}, {2, -1}}},
    {{{0, 0}, {1, 0}, {2, 1}}, {{2, 0}, {2, 1}}},
    // a gap between two
    {{{0, 0}, {0, 2}, {-1, 1}}, {{0, 1}, {-1, 1}}},
    {{{0, 0}, {0, 2}, {1, 1}}, {{0, 1}, {1, 1}}},
    {{{0, 0}, {2, 0}, {1, -1}}, {{1, 0}, {1, -1}}},
    {{{0, 0}, {2, 0}, {1, 1}}, {{1, 0}, {1, 1}}},
};
constexpr Slot STANDING_LINES[][3] = {{{0, 0}, {0, 1}, {0, 2}}, {{0, 0}, {1, 0}, {2, 0}}};
constexpr Slot PARTNERS[][2] = {{{0, 0}, {-1, 0}}, {{0, 0}, {1, 0}}, {{0, 0}, {0, -1}}, {{0, 0}, {0, 1}}};

bool isSpecial(const Gem& gem) {
  return gem.type() == Gem::ROW_BOMB_TYPE || gem.type() == Gem::COLUMN_BOMB_TYPE ||
         gem.type() == Gem::WRAPPED_BOMB_TYPE;
}

}  // namespace

void HintSystem::made() {
  BoardSystem::made();
  instance = this;
}

void HintSystem::onDispose() {
  if (instance == this) instance = nullptr;
  _hintedGems.clear();
  BoardSystem::onDispose();
}

// A move stands in the list once for each way in which it is found, and is that much likelier to be shown.
std::vector<HintSystem::Move> HintSystem::findMoves(bool all, bool considerAimGem) const {
  const BoardUtils& utils = *board.boardUtils;
  std::vector<Move> moves;
  auto mayChange = [&](Slot at, Pattern pair) {
    return utils.areMovable(at.row, at.column, pair) && utils.areMovableWithRopes(at.row, at.column, pair);
  };
  for (Slot at : slotsOf(levelData)) {
    if (!all && !moves.empty()) break;
    const GemPtr& gem = gemsMatrix.get(at.row, at.column);
    if (!gem) continue;
    auto isLine = [&](Pattern line) {
      return utils.sameGem(at.row, at.column, line, nullptr, considerAimGem);
    };
    for (const auto& [same, movable] : LINE_MOVES)
      if (isLine(same) && mayChange(at, movable)) moves.push_back(utils.getGems(at.row, at.column, same));
    for (Pattern line : STANDING_LINES)
      if (isLine(line)) moves.push_back(utils.getGems(at.row, at.column, line));

    if (!isSpecial(*gem)) continue;
    auto addPairs = [&](auto suits) {
      for (Pattern pair : PARTNERS) {
        const GemPtr& other = gemsMatrix.get(at.row + pair[1].row, at.column + pair[1].column);
        if (other && suits(*other) && mayChange(at, pair)) moves.push_back({gem, other});
      }
    };
    if (gem->isColorBlast())
      addPairs([](const Gem& other) { return BoardUtils::takesColorBlast(other) || isSpecial(other); });
    addPairs(isSpecial);
  }
  return moves;
}

bool HintSystem::hint(bool checkOnly, bool considerAimGem) {
  if (disposed()) return true;
  bool shows = !checkOnly && !considerAimGem && !board.endingSystem->endingInitiated;
  std::vector<Move> moves = findMoves(shows, considerAimGem);
  if (moves.empty()) return false;
  if (shows) {
    clearHinted();
    _hintedGems = core::ArrayUtil::getRandomElement(moves);
    for (const GemPtr& gem : _hintedGems) gem->hinted(true);
  }
  return true;
}

void HintSystem::startHint() {
  if (_timer) _timer->kill();
  constexpr double usual = 5;
  _timer = machine().tweens.after(Context::config()["HINT_INTERVAL"].number(usual),
                                  {*this, [this] { hint(false); }});
}

void HintSystem::hideHint() {
  if (_timer) _timer->kill();
  clearHinted();
}

void HintSystem::clearHinted() {
  for (const GemPtr& gem : std::exchange(_hintedGems, {}))
    if (!gem->removed()) gem->hinted(false);
}

}  // namespace game
