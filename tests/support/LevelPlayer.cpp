#include "tests/support/LevelPlayer.h"

#include "controller/Context.h"
#include "model/GameModel.h"
#include "model/vos/TaskVO.h"
#include "view/game/JellyLayer.h"
#include "view/game/elements/Boss.h"
#include "view/game/systems/BoardUtils.h"

using namespace game;

namespace {

constexpr Slot AROUND[] = {{-1, 0}, {1, 0}, {0, -1}, {0, 1}};

// How the types of pieces begin that hold what a goal wants.
struct Holder {
  std::string_view task, gem;
};
constexpr Holder HOLDERS[] = {{TaskVO::COLLECT_CRATES_TASK, "blocker"},
                              {TaskVO::COLLECT_CBASKETS_TASK, "cbasket"},
                              {TaskVO::COLLECT_MOLES_TASK, "mole"},
                              {TaskVO::COLLECT_TORTOISE_TASK, "tortoise"},
                              {TaskVO::COLLECT_CAGES_TASK, "cage"},
                              {TaskVO::COLLECT_TOADSTOOLS, "toadstool"},
                              {TaskVO::COLLECT_BLUEBERRIES_TASK, "blueberry"},
                              {TaskVO::COLLECT_BLUEBERRIES_TASK, "wbucket"},
                              {TaskVO::COLLECT_COINS_TASK, "goldc"},
                              {TaskVO::COLLECT_COINS_TASK, "silverc"},
                              {TaskVO::COLLECT_SPIDER_WEBS_TASK, "virus"}};

// What the player sees of a slot.
struct Seen {
  Gem* gem = nullptr;
  int color = 0;           // 0: it makes no lines
  bool falls = false;      // and lets others fall through
  double worth = 0;        // of a hit
  bool hitBeside = false;  // by a match in the next slot
  bool hit = false;
};
using Sight = Grid<Seen>;

double worthOf(const Gem& gem) {
  constexpr double wanted = 4, colored = 3, other = 1;
  const GameModel& model = Context::gameModel();
  auto isOpen = [&](std::string_view task) { return model.otherTaskStillActual(task); };
  double worth = gem.color ? 0.5 : other;
  if (model.taskStillActual(gem.color)) worth = colored;
  for (const Holder& holder : HOLDERS)
    if (gem.type().starts_with(holder.gem)) worth = isOpen(holder.task) ? wanted : other;
  if (gem.type() == Boss::BOSS_TYPE) worth = wanted;
  if (gem.downstate() == Gem::LADYBUG_OVER && isOpen(TaskVO::COLLECT_LADYBUGS_TASK)) worth += wanted;
  const auto& tiles = BoardUtils::instance->jellyLayer;
  if (isOpen(TaskVO::COLLECT_WATER_SPOTS) && tiles && tiles->getJelly(gem.row, gem.column)) worth += wanted;
  return worth;
}

Sight lookAt(const Board& board) {
  auto sight = Sight::like(board.gemsMatrix);
  for (auto [row, column] : slotsOf(sight)) {
    Gem* gem = board.gemsMatrix.get(row, column).get();
    if (!gem) continue;
    constexpr Slot itself[] = {{0, 0}};
    bool matches = board.boardUtils->sameGem(row, column, itself);
    sight.set(row, column, {gem, matches ? gem->color : 0, !gem->isBlocking(), worthOf(*gem), !matches});
  }
  return sight;
}

void exchange(Sight& sight, Slot from, Slot to) {
  Seen first = sight.get(from.row, from.column), second = sight.get(to.row, to.column);
  sight.set(from.row, from.column, second), sight.set(to.row, to.column, first);
}

// One more slot is hit, and with a special piece all that it reaches.
double hit(Sight& sight, Slot at) {
  Seen seen = sight.get(at.row, at.column);
  if (!seen.gem || seen.hit) return 0;
  seen.hit = true;
  sight.set(at.row, at.column, seen);
  double worth = seen.worth;
  const Gem& gem = *seen.gem;
  if (!gem.isExplosive()) return worth;
  for (Slot other : slotsOf(sight)) {
    int rows = std::abs(other.row - at.row), columns = std::abs(other.column - at.column);
    bool reached = gem.type() == Gem::ROW_BOMB_TYPE      ? rows == 0
                   : gem.type() == Gem::COLUMN_BOMB_TYPE ? columns == 0
                   : gem.color == 2                      ? rows == columns
                   : gem.color == 3                      ? rows <= 1 && columns <= 1
                                                         : sight.get(other.row, other.column).color == 1;
    if (reached) worth += hit(sight, other);
  }
  return worth;
}

// Takes all lines, with what stands beside them.
double match(Sight& sight) {
  std::vector<Slot> lines;
  for (Slot at : slotsOf(sight)) {
    int color = sight.get(at.row, at.column).color;
    auto isLine = [&](const auto& line) {
      return std::ranges::all_of(line, [&](Slot offset) {
        return sight.get(at.row + offset.row, at.column + offset.column).color == color;
      });
    };
    if (color && std::ranges::any_of(LINES_OF_THREE, isLine)) lines.push_back(at);
  }
  double worth = 0;
  for (Slot at : lines) {
    worth += hit(sight, at);
    for (Slot side : AROUND) {
      Slot beside{at.row + side.row, at.column + side.column};
      if (sight.get(beside.row, beside.column).hitBeside) worth += hit(sight, beside);
    }
  }
  return worth;
}

// The pieces above come down. The new ones that follow them are unknown.
void drop(Sight& sight) {
  for (Slot at : slotsOf(sight))
    if (Seen seen = sight.get(at.row, at.column); seen.hit && seen.falls) {
      for (int row = at.row; row > 0 && sight.get(row - 1, at.column).falls; --row)
        exchange(sight, {row, at.column}, {row - 1, at.column}), at.row = row - 1;
      sight.set(at.row, at.column, {});
    }
}

double worthOf(Sight sight, const LevelPlayer::Swap& swap) {
  auto [from, to] = swap;
  const Gem &first = *sight.get(from.row, from.column).gem, &second = *sight.get(to.row, to.column).gem;
  exchange(sight, from, to);
  double worth = 0;
  if ((first.isExplosive() && second.isExplosive()) || first.isColorBlast() || second.isColorBlast())
    worth += hit(sight, from) + hit(sight, to);
  for (double certainty = 1; certainty > 0.2; certainty /= 2) {
    double won = match(sight);
    if (won == 0) break;
    worth += won * certainty;
    drop(sight);
  }
  return worth;
}

bool isAllowed(const Board& board, Grid<GemPtr>& grid, Slot from, Slot to) {
  const BoardUtils& utils = *board.boardUtils;
  Slot pair[] = {{0, 0}, {to.row - from.row, to.column - from.column}};
  if (!utils.areMovable(from.row, from.column, pair) ||
      !utils.areMovableWithRopes(from.row, from.column, pair))
    return false;
  GemPtr first = grid.get(from.row, from.column), second = grid.get(to.row, to.column);
  if (first->isExplosive() && second->isExplosive()) return true;
  if ((first->isColorBlast() && utils.takesColorBlast(*second)) ||
      (second->isColorBlast() && utils.takesColorBlast(*first)))
    return true;
  auto makesLine = [&](Slot at) {
    return std::ranges::any_of(
        LINES_OF_THREE, [&](const auto& line) { return utils.sameGem(at.row, at.column, line, &grid); });
  };
  grid.set(from.row, from.column, second), grid.set(to.row, to.column, first);
  bool allowed = makesLine(from) || makesLine(to);
  grid.set(from.row, from.column, first), grid.set(to.row, to.column, second);
  return allowed;
}

}  // namespace

std::vector<LevelPlayer::Swap> LevelPlayer::swaps(const Board& board) {
  std::vector<Swap> swaps;
  Grid<GemPtr> grid = board.gemsMatrix;
  for (Slot from : slotsOf(grid))
    for (Slot to : {Slot{from.row, from.column + 1}, Slot{from.row + 1, from.column}})
      if (isAllowed(board, grid, from, to)) swaps.push_back({from, to});
  return swaps;
}

LevelPlayer::Swap LevelPlayer::choose(const Board& board, const std::vector<Swap>& swaps) {
  Swap best = swaps[size_t(_random() * double(swaps.size()))];
  if (_attention == 0) return best;
  Sight sight = lookAt(board);
  double most = 0;
  for (const Swap& swap : swaps) {
    if (_random() >= _attention) continue;
    double worth = worthOf(sight, swap);
    if (worth > most) most = worth, best = swap;
  }
  return best;
}
