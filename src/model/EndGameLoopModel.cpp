#include "model/EndGameLoopModel.h"

#include <algorithm>
#include <climits>
#include <utility>

#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "controller/StatsController.h"
#include "core/managers/StorageManager.h"
#include "core/utils/MathUtil.h"
#include "core/utils/ObjectUtil.h"
#include "core/utils/Rndm.h"
#include "events/GameEvent.h"
#include "model/GameModel.h"
#include "model/HelpersModel.h"
#include "model/LevelsModel.h"
#include "model/LivesModel.h"
#include "model/RigModel.h"
#include "model/UserModel.h"
#include "platform/Machine.h"

using core::MathUtil;
using core::ObjectUtil;
using core::Rndm;
using platform::machine;
using platform::Value;

namespace game {
namespace {

constexpr int mostSteps = 1000, mostSets = 1000000;
constexpr int lastBandEnd = 9999999;

void tell(const GameEvent::Type& type) { Context::dispatcher()->send(type); }

// The pool that a step draws from; none when the data doesn't name the step.
std::optional<int> poolFor(const Value& difficulties, int step) {
  for (const Value& item : difficulties.items()) {
    std::vector<double> range;
    take(item["levelsRange"], range);
    if (!MathUtil::inFullRangeArray(step, range)) continue;
    std::vector<int> chances;
    take(item["difficultyChance"], chances);
    return MathUtil::chanceQuantityFrom(chances, &Rndm::instance());
  }
  return std::nullopt;
}

}  // namespace

void EndGameLoopModel::made() {
  Owner::made();
  Context::dispatcher()->on<&EndGameLoopModel::onEndGameLoop>(GameEvent::END_GAME_LOOP, *this);
}

void EndGameLoopModel::fields(platform::Fields& f) {
  f("autoCloseTime", autoCloseTime), f("iceMeltDelayBeforeGiftBox", iceMeltDelayBeforeGiftBox);
  f("delayBeforeCloseButtonEnabled", delayBeforeCloseButtonEnabled);
  f("delayBeforeCloseButtonEnabledWithGiftBox", delayBeforeCloseButtonEnabledWithGiftBox);
  f("mammothIdleDelayRange", mammothIdleDelayRange);
  f("showEndGameTutorialForXSets", showEndGameTutorialForXSets);
  f("showEndGameArrowForXSets", showEndGameArrowForXSets);
}

void EndGameLoopModel::loadGameData(const Value& data) {
  if (const Value& pool = data["LEVEL_POOL"]; !pool.isNone()) _levelPool = pool;
  if (const Value& settings = data["END_GAME"]; !settings.isNone()) {
    platform::Fields::fill(*this, settings);
    _sets = settings["info"];
  }
}

void EndGameLoopModel::loadData(const Value& data) {
  if (ObjectUtil::toInt(data["seed"])) {
    restore(data);
  } else {  // the model may still hold the set of the player before
    _active = false;
    _completedSets = 0;
    _expireTime = -1;
    generateNewSet(false);
  }
  setExpireTime();
  if (!GameModel::keepsStep()) checkToExpireDo();  // it belongs to this set, whose time may be up
  checkToExpireSet();
  checkToExpireRemove();
}

void EndGameLoopModel::restore(const Value& data) {
  _step = std::clamp(ObjectUtil::toInt(data["current_level"]), 1, mostSteps);
  _completedSets = std::clamp(ObjectUtil::toInt(data["completed_sets"]), 0, mostSets);
  _seed = ObjectUtil::toInt(data["seed"]);
  _active = bool(data["active"]);
  _isNewSet = false;
  take(data["expire"], _expireTime);
  if (_expireTime <= 0) _expireTime = -1;
  _history.clear();
  for (const Value& item : data["history"].items()) {
    Cell& cell = _history.emplace_back();
    for (size_t i = 0; i < cell.size(); ++i) cell[i] = item[int(i)].whole();
    if (_history.size() == mostSteps) break;
  }
  saveDataToStorage();
  if (!_active) return generateNewSet(false);
  generateInfo();
  if (_step > totalLevels()) stretchSet();
}

// The gift of the last step was never claimed: this step becomes the last one.
void EndGameLoopModel::stretchSet() {
  _info.numLevels = _step;
  if (!_info.rewardLevels.empty()) _info.rewardLevels.back() = _step;
}

void EndGameLoopModel::generateNewSet(bool advance) {
  _isNewSet = true;
  _step = 1;
  tell(GameEvent::END_GAME_LOOP_LEVEL_UPDATE);
  if (advance) ++_completedSets;
  std::string digits = std::to_string(MathUtil::randomInt(100000, 999999)) + std::to_string(currentSet());
  _seed = platform::toInt32(platform::strictNumber(digits));
  _history.clear();
  saveDataToStorage();
  generateInfo();
}

void EndGameLoopModel::generateInfo() {
  for (const Value& item : _sets.items()) {
    LoopInfoVO info(item);
    if (!MathUtil::inFullRangeArray(currentSet(), info.range)) continue;
    _info = info;
    break;
  }
}

// All steps up to this one are drawn again, so that the seed alone fixes each step's level.
void EndGameLoopModel::generateLevel() {
  Rndm::instance().seed(uint32_t(_seed));
  Pools pools = knownLevels();
  int number = 0;
  for (int step = 1; step <= _step; ++step)
    if (int drawn = drawLevel(step, pools)) number = drawn;
  _currentLevelVO = Context::levelsModel().getLevel(number);
}

EndGameLoopModel::Pools EndGameLoopModel::knownLevels() const {
  Pools pools;
  for (size_t i = 0; i < pools.size(); ++i) {
    take(_levelPool[std::array{"EASY", "MEDIUM", "HARD"}[i]], pools[i]);
    std::erase_if(pools[i], [](int number) { return !Context::levelsModel().getLevel(number); });
  }
  return pools;
}

// 0 when the pool is empty: then the step has the same level as the one before.
int EndGameLoopModel::drawLevel(int step, Pools& pools) const {
  const auto& presets = _info.exactPreset;
  int preset = size_t(step) <= presets.size() ? presets[size_t(step) - 1] : 0;
  if (preset && Context::levelsModel().getLevel(preset)) return preset;
  auto index = poolFor(_info.difficultyProbability, step);
  Pool* pool = index && size_t(*index) < pools.size() ? &pools[size_t(*index)] : nullptr;
  if (!pool || (step == 1 && pool->empty())) {
    auto filled = std::ranges::find_if(pools, [](const Pool& other) { return !other.empty(); });
    if (filled == pools.end()) return 0;
    pool = &*filled;
  }
  int number = Rndm::instance().item(*pool);
  std::erase(*pool, number);
  return number;
}

void EndGameLoopModel::run() {
  CallsMap::generateLevelplayHash();
  if (_isNewSet) {
    Context::callsMap().startEndGame(_seed, totalLevels());
    Context::statsController().specialEventsStat("start", false);
  }
  _active = true;
  _isNewSet = false;
  isSetStarted = true;
  machine().clock.cancel(_timer);  // the map is still seen, but this step belongs to the set
  saveDataToStorage();
}

void EndGameLoopModel::endGame(int levelNo, std::string_view ending) {
  _levelRewards = {};
  if (ending == GameModel::END_SUCCESS)
    winStep(levelNo);
  else if (ending != GameModel::END_EXIT)
    loseStep();
  checkToExpireDo();
  isSetStarted = false;
}

void EndGameLoopModel::winStep(int levelNo) {
  bool last = _step >= totalLevels();
  auto box = std::ranges::find(_info.rewardLevels, _step);
  int index = int(box - _info.rewardLevels.begin());
  if (box != _info.rewardLevels.end()) _levelRewards = _info.rewards[index];
  awardStats(_levelRewards, index + 1, levelNo);
  Context::userModel().alterCoins(winCoinReward());
  Context::callsMap().completeEndGame(_step, _levelRewards.isNone() ? Value(nullptr) : _levelRewards, last);
  historyCell()[1] = 1;
  ++_step;
  tell(GameEvent::END_GAME_LOOP_LEVEL_UPDATE);
  if (last) {
    Context::statsController().specialEventsStat("end", true);
    if (_expireTime != -1) {
      _active = false;
      expireTime(-1);
    }
  }
  saveDataToStorage();
}

void EndGameLoopModel::awardStats(const Value& gift, int box, int levelNo) const {
  StatsController& stats = Context::statsController();
  std::string type = "endgame_giftbox" + std::to_string(box);
  stats.awardStat("coins", ObjectUtil::toInt(gift["coins"]), type, StatsController::STATS_CURRENCY_TYPE_HARD,
                  levelNo);
  stats.awardStat("unlimitedLives", ObjectUtil::toInt(gift["lives"]), type, "unlimitedLives", levelNo);
  for (const Value& item : gift["helpers"].items())
    stats.awardStat(item["helper"].text(), ObjectUtil::toInt(item["amount"]), type,
                    StatsController::STATS_CURRENCY_TYPE_BOOSTER, levelNo);
  if (winCoinReward() > 0)
    stats.awardStat("coins", winCoinReward(), "level_won", StatsController::STATS_CURRENCY_TYPE_SOFT,
                    levelNo);
}

void EndGameLoopModel::loseStep() {
  bool close = RigModel::getWinIn4MovesFlag();
  Cell& cell = historyCell();
  ++cell[2];
  cell[3] += close;
  Context::callsMap().failEndGame(_step, close);
}

// The player takes the gift. The server has granted it already, and knows how much time is left; where it
// can't be asked, the time begins now.
void EndGameLoopModel::onEndGameLoop() {
  Value rewards = std::exchange(_levelRewards, nullptr);  // claimed once
  Context::userModel().alterCoins(ObjectUtil::toInt(rewards["coins"]));
  if (int seconds = ObjectUtil::toInt(rewards["lives"])) {
    Context::livesModel().addUnlimitedTime(seconds);
    Context::livesModel().getLives();
  }
  for (const Value& item : rewards["helpers"].items())
    Context::helpersModel().addLocalHelper(item["helper"].text(), ObjectUtil::toInt(item["amount"]));
  if (_step > totalLevels()) generateNewSet(true);
}

EndGameLoopModel::Cell& EndGameLoopModel::historyCell() {
  while (int(_history.size()) < _step) _history.push_back({int(_history.size()) + 1, 0, 0, 0});
  return _history[size_t(_step) - 1];
}

void EndGameLoopModel::setExpireTime() {
  machine().clock.cancel(_timer);
  if (expireTimeOut()) _timer = machine().clock.every(1, {*this, [this] { onTick(); }});
  tell(GameEvent::END_GAME_LOOP_TIME_UPDATE);
}

int EndGameLoopModel::expireTimeOut() const {
  const auto& user = Context::userModel().user();
  int64_t left = _active && user ? _expireTime - user->currentTime : 0;
  return int(std::clamp<int64_t>(left, 0, INT_MAX));
}

void EndGameLoopModel::onTick() {
  if (expireTimeOut() == 0) machine().clock.cancel(_timer), checkToExpireDo();
  tell(GameEvent::END_GAME_LOOP_TIME_UPDATE);
}

// There are new levels on the map: asks the server how long the set may stay open.
void EndGameLoopModel::checkToExpireSet() {
  if (!_active || _expireTime != -1 || Context::gameModel().isAllLevelsPassed()) return;
  Context::callsMap().setEndGameExpire(levelsLeft(), {*this, [this](const Value& time) {
                                                        int64_t given = 0;
                                                        take(time, given);
                                                        if (given <= 0) return;
                                                        expireTime(given);
                                                        Context::statsController().specialEventsStat("timed",
                                                                                                     false);
                                                      }});
}

void EndGameLoopModel::checkToExpireRemove() {
  if (!_active || _expireTime == -1 || !Context::gameModel().isAllLevelsPassed()) return;
  expireTime(-1);
  Context::callsMap().removeEndGameExpire();
}

void EndGameLoopModel::checkToExpireDo() {
  if (!_active || _expireTime == -1 || expireTimeOut() > 0 || Context::gameModel().isAllLevelsPassed())
    return;
  _active = false;
  expireTime(-1);
  Context::callsMap().setEndGameActive(false);
  Context::statsController().specialEventsStat("end", false);
  generateNewSet(false);
}

void EndGameLoopModel::isMapActive(bool active) {
  if (!active) return machine().clock.cancel(_timer);
  checkToExpireRemove();
  setExpireTime();
  if (!isSetStarted) checkToExpireDo();
}

bool EndGameLoopModel::isAvailable() const {
  Pools pools = knownLevels();
  bool hasLevels = std::ranges::any_of(pools, [](const Pool& pool) { return !pool.empty(); });
  return hasLevels && totalLevels() > 0 && (_active || Context::gameModel().isAllLevelsPassed());
}

bool EndGameLoopModel::showEndGameTutorial() const {
  bool wanted = showEndGameTutorialForXSets == 0 || showEndGameTutorialForXSets >= currentSet();
  return wanted && isAvailable();
}

bool EndGameLoopModel::showEndGameArrow() const {
  return showEndGameArrowForXSets >= currentSet() && isAvailable();
}

EndGameLoopModel::Band EndGameLoopModel::getLevelRewardParamsByLevelNo(int step) const {
  Band band{0, 1, 0};
  for (int end : _info.rewardLevels) {
    band.endLevelNo = end;
    if (step >= band.startLevelNo && step <= end) return band;
    ++band.index;
    band.startLevelNo = end + 1;
  }
  band.endLevelNo = lastBandEnd;
  return band;
}

void EndGameLoopModel::saveDataToStorage() {
  Value history = Value::list();
  for (const Cell& cell : _history) history.push(Value::list({cell[0], cell[1], cell[2], cell[3]}));
  Context::storageManager().userData().set("egl", Value::map({{"current_level", _step},
                                                              {"completed_sets", _completedSets},
                                                              {"seed", _seed},
                                                              {"history", history},
                                                              {"active", _active},
                                                              {"expire", _expireTime}}));
  Context::storageManager().flushData();
}

}  // namespace game
