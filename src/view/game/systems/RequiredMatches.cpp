#include "view/game/systems/RequiredMatches.h"

#include <algorithm>
#include <cmath>

#include "controller/Context.h"
#include "core/utils/MathUtil.h"
#include "model/GameModel.h"
#include "view/game/BoardTopLayer.h"
#include "view/game/JellyLayer.h"
#include "view/game/elements/Blocker.h"
#include "view/game/elements/Boss.h"
#include "view/game/elements/ColorBasket.h"
#include "view/game/elements/Minion.h"
#include "view/game/elements/Mole.h"
#include "view/game/elements/MovesBomb.h"
#include "view/game/elements/Toadstool.h"
#include "view/game/elements/Tortoise.h"
#include "view/game/elements/TortoiseNest.h"
#include "view/game/elements/VDoll.h"
#include "view/game/elements/Virus.h"
#include "view/game/elements/WaterBucket.h"
#include "view/game/elements/WaterBucket2.h"
#include "view/game/systems/BoardUtils.h"
#include "view/game/systems/PredictionSystem.h"
#include "view/game/systems/RefillSystem.h"

namespace game {
namespace {

using Kind = std::string_view;

// Matches by key, from the game data; what isn't there counts nothing.
double needed(Kind key) {
  double matches = PredictionSystem::requiredMovesByTaskType[key].number(0);
  return std::isnan(matches) ? 0 : matches;
}

double open(const TaskVO& task) { return double(task.amount) - task.achieved; }

// The sum of the smallest ones, as many as are asked for.
double cheapest(std::vector<double> costs, double count) {
  std::ranges::sort(costs);
  size_t used = std::min(costs.size(), size_t(std::max(count, 0.0)));
  return core::MathUtil::sum(std::span(costs).first(used));
}

// Whether such a piece closes the side of the slot beside it.
bool closesSides(Kind type) {
  return type == Toadstool::TOADSTOOL_TYPE || type == Virus::VIRUS_GENERATOR_TYPE ||
         type == WaterBucket::WBUCKET_TYPE || type == TortoiseNest::TORTOISENEST_TYPE ||
         type == Minion::MINION_GENERATOR_TYPE || type.starts_with("spitter");
}

// By closed sides from 2 on: in the upper rows, in the four above the lowest one, and in that.
constexpr double edgeWeights[][3] = {{2, 2, 4}, {5, 5, 5}, {6, 6, 6}};

// Pieces and covers alike.
void addCount(auto& item, double matches) {
  item.requiredMatchesNo = matches;
  item.requiredMatchesAll(item.requiredMatchesAll() + matches);
}

}  // namespace

// What a goal collects of the board's pieces, and the key for what has yet to come onto the board.
struct RequiredMatches::Items {
  static const Items all[];
  Kind taskType;
  bool (*fits)(const Gem& gem, int target);
  Kind missing;
};
constexpr RequiredMatches::Items RequiredMatches::Items::all[] = {
    {TaskVO::COLLECT_CAGES_TASK, [](const Gem& gem, int) { return gem.type().starts_with("cage"); }, ""},
    {TaskVO::COLLECT_LADYBUGS_TASK, [](const Gem& gem, int) { return gem.downstate() == Gem::LADYBUG_OVER; },
     TaskVO::COLLECT_LADYBUGS_TASK},
    {TaskVO::COLLECT_TORTOISE_TASK,
     [](const Gem& gem, int) {
       return gem.type() == Tortoise::TORTOISE_TYPE1 || gem.type() == Tortoise::TORTOISE_TYPE2;
     },
     "generateSnail"},
    {TaskVO::COLLECT_BLUEBERRIES_TASK, [](const Gem& gem, int) { return gem.type() == Gem::BLUEBERRY_TYPE; },
     "generateCone"},
    {TaskVO::COLLECT_SPIDER_WEBS_TASK, [](const Gem& gem, int) { return gem.type() == Virus::VIRUS_TYPE; },
     "generateWeb"},
    {TaskVO::COLLECT_CRATES_TASK, [](const Gem& gem, int) { return gem.type().starts_with("blocker"); },
     TaskVO::COLLECT_CRATES_TASK},
    {TaskVO::COLLECT_CBASKETS_TASK, [](const Gem& gem, int) { return gem.type().starts_with("cbasket"); },
     TaskVO::COLLECT_CBASKETS_TASK},
    {TaskVO::COLLECT_MOLES_TASK, [](const Gem& gem, int) { return gem.type() == Mole::MOLE_TYPE; },
     TaskVO::COLLECT_MOLES_TASK},
    {TaskVO::COLLECT_ITEMS_TASK, [](const Gem& gem, int target) { return gem.color == target; },
     TaskVO::COLLECT_ITEMS_TASK}};

void RequiredMatches::prepare() {
  const Grid<SlotVO>& slots = _board.levelData;
  toughSpots = Grid<std::optional<Weight>>::like(slots);
  std::vector<Slot> toadstools;
  for (auto [row, column] : slotsOf(slots)) {
    if (!slots.get(row, column).exists()) continue;
    const auto& given = _board.level().toughSpots;
    auto found = given.find(ToughSpotVO::key(row, column));
    if (found != given.end()) {
      double weight = found->second.multiplier;
      toughSpots.set(row, column, Weight{weight, weight});
    } else if (int edges = getEdgesNo(row, column); edges >= 2) {
      int fromBottom = slots.rows() - 1 - row;
      double weight = edgeWeights[edges - 2][fromBottom == 0 ? 2 : fromBottom <= 4 ? 1 : 0];
      toughSpots.set(row, column, Weight{weight, weight});
      const GemPtr& gem = _board.gemsMatrix.get(row, column);
      if (gem && gem->type() == Toadstool::TOADSTOOL_TYPE) toadstools.push_back({row, column});
    }
  }
  evenOut(toadstools);
  countHoles();
}

// One toadstool is as good as another: the player picks the easiest.
void RequiredMatches::evenOut(const std::vector<Slot>& spots) {
  if (spots.size() < 2) return;
  double sum = 0;
  for (auto [row, column] : spots) sum += weight(row, column);
  double mean = platform::roundHalfUp(sum / double(spots.size()));
  for (auto [row, column] : spots) toughSpots.set(row, column, Weight{mean, mean});
}

int RequiredMatches::getEdgesNo(int row, int column) const {
  int edges = 4, ropes = 0;
  for (Slot side :
       {Slot{row, column - 1}, Slot{row, column + 1}, Slot{row - 1, column}, Slot{row + 1, column}}) {
    if (!isOpenSide(side.row, side.column)) continue;
    --edges;
    ropes += _board.boardUtils->hasRopeBetween(row, column, side.row, side.column);
  }
  return edges + (ropes == 4 ? 2 : ropes == 2);
}

bool RequiredMatches::isOpenSide(int row, int column) const {
  const SlotVO& slot = _board.levelData.get(row, column);
  const GemPtr& gem = _board.gemsMatrix.get(row, column);
  return slot.exists() && (slot.isEmpty() || (gem && !closesSides(gem->type())));
}

void RequiredMatches::countHoles() {
  _innerHoles = _outerHoles = 0;
  for (auto [row, column] : slotsOf(_board.levelData))
    if (!_board.levelData.get(row, column).exists())
      ++(_board.boardUtils->isInnerHole(row, column) ? _innerHoles : _outerHoles);
}

void RequiredMatches::clearCounts() {
  auto clear = [](auto& item) { item.requiredMatchesNo = 0, item.requiredMatchesAll(0); };
  eachGem(clear);
  if (const auto& layer = _board.boardUtils->jellyLayer)
    for (const auto& jelly : layer->getItemsAll()) clear(*jelly);
}

double RequiredMatches::toughness(int row, int column) const {
  const std::optional<Weight>& spot = toughSpots.get(row, column);
  return !spot ? 0 : originalWeights ? spot->original : spot->now;
}

double RequiredMatches::weight(int row, int column) const {
  return toughSpots.get(row, column) ? toughness(row, column) : 1;
}

double RequiredMatches::weight(const Gem& gem) const { return weight(gem.row, gem.column); }

template <class Fits, class Cost>
RequiredMatches::Costs RequiredMatches::count(Fits fits, Cost cost) const {
  Costs costs;
  eachGem([&](Gem& gem) {
    if (gem.removed() || !fits(gem)) return;
    costs.push_back(cost(gem));
    addCount(gem, costs.back());
  });
  return costs;
}

int RequiredMatches::estimate() {
  return _board.level().mode == GameModel::BOSS_MODE ? estimateBosses() : estimateTasks();
}

int RequiredMatches::estimateTasks() {
  _countsWebs = _countsWaterSpots = _countsCoins = false;
  double sum = 0;
  for (const auto& task : Context::gameModel().getActiveTask())
    if (needed(task->taskType)) sum += matchesFor(*task);
  return total(sum);
}

double RequiredMatches::matchesFor(const TaskVO& task) {
  if (task.taskType == TaskVO::COLLECT_TOADSTOOLS) return matchesForToadstools(task);
  if (task.taskType == TaskVO::COLLECT_COINS_TASK) return matchesForCoins(task);
  if (task.taskType == TaskVO::COLLECT_WATER_SPOTS) return matchesForWaterSpots(task);
  for (const Items& kind : Items::all)
    if (kind.taskType == task.taskType) return matchesForItems(task, kind);
  return std::ceil(needed(task.taskType) * open(task));
}

double RequiredMatches::matchesForItems(const TaskVO& task, const Items& kind) {
  double each = needed(task.taskType);
  bool baskets = kind.taskType == TaskVO::COLLECT_CBASKETS_TASK,
       moles = kind.taskType == TaskVO::COLLECT_MOLES_TASK;
  Costs costs = count([&](const Gem& gem) { return kind.fits(gem, task.target); },
                      [&](const Gem& gem) {
                        double matches = baskets ? gem.matchesLeft() * each : gem.matchesLeft() - 1 + each;
                        return moles ? matches : matches * weight(gem);
                      });
  double missing = std::max(open(task) - double(costs.size()), 0.0);
  if (kind.taskType == TaskVO::COLLECT_BLUEBERRIES_TASK && stands(WaterBucket::WBUCKET_TYPE))
    missing = std::ceil(missing / 3);
  if (kind.taskType == TaskVO::COLLECT_SPIDER_WEBS_TASK) _countsWebs = true;
  if (kind.taskType == TaskVO::COLLECT_ITEMS_TASK) freeColor(task.target);
  return cheapest(costs, open(task)) + missing * needed(kind.missing);
}

// While the refill makes a colour rare that is still asked for, it has to think again.
void RequiredMatches::freeColor(int color) {
  RefillSystem& refill = *_board.refillSystem;
  if (refill.isRateChangedForColor(color) && Context::gameModel().taskStillActual(color))
    refill.changeColorDropRate();
}

bool RequiredMatches::stands(std::string_view type) const {
  bool found = false;
  eachGem([&](const Gem& gem) { found |= !gem.removed() && gem.type() == type; });
  return found;
}

// Toadstools grow again: the one that is hardest to reach says how long it takes.
double RequiredMatches::matchesForToadstools(const TaskVO& task) {
  double each = needed(task.taskType), hardest = 1;
  auto eachToadstool = [&](auto use) {
    eachGem([&](Gem& gem) {
      if (!gem.removed() && gem.type() == Toadstool::TOADSTOOL_TYPE) use(gem);
    });
  };
  eachToadstool([&](const Gem& gem) { hardest = std::max(hardest, weight(gem)); });
  eachToadstool([&](Gem& gem) { gem.requiredMatchesAll((gem.matchesLeft() - 1 + each) * hardest); });
  return each * open(task) * hardest;
}

// Golden coins first; three silver ones make one; the rest has yet to come. Without a weight for the golden
// ones coins count nothing.
double RequiredMatches::matchesForCoins(const TaskVO& task) {
  _countsCoins = true;
  auto countCoins = [&](std::string_view type, double each) {
    return count([&](const Gem& gem) { return gem.type() == type && gem.requiredMatchesAll() == 0; },
                 [&](const Gem& gem) { return (gem.matchesLeft() - 1 + each) * weight(gem); });
  };
  double gold = needed("collectGoldC"), silver = needed("collectSilverC");
  if (gold == 0) return 0;
  Costs costs = countCoins(Gem::GOLDC_TYPE, gold);
  double missing = std::max(open(task) - double(costs.size()), 0.0), sum = cheapest(costs, open(task));
  if (missing > 0 && silver != 0) {
    costs = countCoins(Gem::SILVERC_TYPE, silver);
    double used = std::min(3 * missing, double(costs.size()));
    sum += cheapest(costs, used);
    missing -= std::floor(used / 3);
  }
  return sum + missing * needed(task.taskType);
}

double RequiredMatches::matchesForWaterSpots(const TaskVO& task) {
  _countsWaterSpots = true;
  double each = needed(task.taskType), bucket = needed("waterBucket");
  Costs costs;
  if (const auto& layer = _board.boardUtils->jellyLayer)
    for (const auto& spot : layer->getItemsByType(Jelly::WATER_SPOT_TYPE)) {
      costs.push_back(matchesForWaterSpot(*spot, each));
      addCount(*spot, costs.back());
    }
  double missing = std::max(open(task) - double(costs.size()), 0.0), sum = cheapest(costs, open(task));
  if (missing == 0 || bucket == 0) return sum;
  costs = count([](const Gem& gem) { return gem.type() == WaterBucket2::WATER_BUCKET_TYPE; },
                [&](const Gem& gem) { return (gem.matchesLeft() - 1 + each + bucket) * weight(gem); });
  double later = std::max(missing - double(costs.size()), 0.0);
  return sum + cheapest(costs, missing) + (each + bucket) * later;
}

// The piece over it has to go, too; a plain one goes with the match that clears the spot.
double RequiredMatches::matchesForWaterSpot(const Jelly& spot, double each) const {
  const GemPtr& gem = _board.gemsMatrix.get(spot.row, spot.column);
  double matches = spot.matchesLeft() * each;
  if (!gem) return matches * weight(spot.row, spot.column);
  bool goesAlong = gem->type() == Gem::NORMAL_TYPE || gem->isExplosive();
  return (matches + gem->matchesLeft() - goesAlong) * weight(*gem);
}

int RequiredMatches::estimateBosses() {
  _countsWebs = _countsWaterSpots = _countsCoins = false;
  Costs costs =
      count([](const Gem& gem) { return gem.type() == Boss::BOSS_TYPE; },
            [&](const Gem& gem) { return (gem.matchesLeft() - 1 + needed("boss")) * bossWeight(gem); });
  return total(core::MathUtil::sum(costs));
}

// The mean of those of its four slots that are tough.
double RequiredMatches::bossWeight(const Gem& boss) const {
  double sum = 0;
  int tough = 0;
  for (Slot at : {Slot{0, 0}, Slot{1, 0}, Slot{0, 1}, Slot{1, 1}}) {
    double here = weight(boss.row + at.row, boss.column + at.column);
    if (here > 1) sum += std::trunc(here), ++tough;
  }
  return tough ? sum / tough : 1;
}

// Where the goals ask for nothing that is known, what stands around doesn't matter either.
int RequiredMatches::total(double sum) {
  if (sum == 0) return 0;
  sum += matchesForObstacles();
  if (const auto& layer = _board.boardUtils->topLayer)
    for (const auto& rope : layer->ropes()) sum += needed("rope") * weight(rope->row, rope->column);
  sum += needed("outsideHoles") * _outerHoles + needed("insideHoles") * _innerHoles;
  return platform::toInt32(std::ceil(sum));
}

double RequiredMatches::matchesForObstacles() {
  double sum = 0;
  eachGem([&](Gem& gem) {
    bool boss = gem.type() == Boss::BOSS_TYPE;
    gem.toughSpotMultiplier(boss ? bossWeight(gem) : toughness(gem.row, gem.column));
    if (gem.requiredMatchesAll() > 0) return;  // a goal has counted it
    double matches = matchesForObstacle(gem);
    if (matches != 0) gem.requiredMatchesAll(gem.requiredMatchesAll() + matches);
    double cover = gem.state().empty() ? 0 : needed(gem.state()) * weight(gem);
    if (cover != 0) gem.requiredMatchesAll(cover);
    sum += matches + cover;
  });
  return sum;
}

double RequiredMatches::matchesForObstacle(const Gem& gem) const {
  const std::string& type = gem.type();
  if (type.starts_with("spitter")) return needed("spitter") * weight(gem);
  if (type.starts_with("mushroom")) return needed("mushroom");
  if (type.starts_with("pig")) return needed(type);
  if (type == VDoll::VDOLL_TYPE) return gem.matchesLeft() * needed(type) * weight(gem);
  bool counted = type.starts_with("virus") ? _countsWebs
                 : type == WaterBucket2::WATER_BUCKET_TYPE
                     ? _countsWaterSpots
                     : _countsCoins && (type == Gem::SILVERC_TYPE || type == Gem::GOLDC_TYPE);
  return counted ? 0 : needed(type) * weight(gem);
}

}  // namespace game
