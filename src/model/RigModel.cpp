#include "model/RigModel.h"

#include <algorithm>
#include <cmath>

#include "controller/Context.h"
#include "core/utils/MathUtil.h"
#include "events/GameEvent.h"
#include "model/EndGameLoopModel.h"
#include "model/LevelsModel.h"
#include "model/UserModel.h"
#include "model/vos/RigSegmentVO.h"

using core::MathUtil;
using platform::Value;

namespace game {
namespace {

constexpr std::string_view regular = RigModel::RIG_MODE_REGULAR, easy = RigModel::RIG_MODE_EASY,
                           disabled = RigModel::RIG_MODE_DISABLED;

using Segments = std::vector<RigSegmentVO>;
Segments segments, loopSegments;
std::string_view storedMode = disabled;

void read(const Value& data, Segments& list) {
  if (data.isNone()) return;
  list.clear();
  for (const Value& item : data.items()) list.emplace_back(item);
}

const RigSegmentVO* segmentFor(const Segments& list, int level) {
  auto found = std::ranges::find_if(list, [&](const RigSegmentVO& segment) {
    return MathUtil::inFullRangeArray(level, segment.levelsRange);
  });
  return found == list.end() ? nullptr : &*found;
}

// How the player has fared on a level so far. Times are the server's, in seconds.
struct Attempts {
  int failed = 0, close = 0;
  int session = 0;  // lost since the player's data was loaded
  double now = 0, first = 0, last = 0;
  double closeRatio() const { return failed > 0 ? std::trunc(100.0 * close / failed) / 100 : 0; }
  int minutesSince(double time) const { return platform::toInt32((now - time) / 60); }
  bool rested(double time, double hours) const { return now - time >= hours * 3600; }
};

Attempts attemptsOf(const UserVO& user, int level) {
  int index = level - 1;
  Attempts a{UserVO::at(user.levelFails, index), UserVO::at(user.closeAttempts, index),
             UserVO::at(user.levelSessionAttempts, index), double(user.currentTime)};
  a.first = double(UserVO::at(user.levelFirstAttempts, index));
  a.last = double(UserVO::at(user.levelLastAttempts, index));
  if (a.last == 0) a.last = a.first;
  return a;
}

Attempts attemptsInLoop(const UserVO& user, EndGameLoopModel& loop) {
  double now = double(user.currentTime);
  return {loop.getAttemptsNo(),
          loop.getCloseNo(),
          UserVO::at(user.levelSessionAttempts, loop.currentLevel() - 1),
          now,
          now,
          now};
}

bool deservesEasyMode(const RigEasyModeVO& rules, const Attempts& a) {
  if (!a.rested(a.last, rules.hoursAfterLastAttempt)) return false;
  bool longAgo = a.rested(a.first, rules.hoursAfterFirstAttempt);
  return ((longAgo || a.failed >= rules.failedAttempts) && a.failed >= rules.failedAttempts2) ||
         a.close >= rules.closeAttempts;
}

std::string_view modeInEasyFamily(const RigSegmentVO& segment, const Attempts& a) {
  for (const RigAttemptVO& row : segment.easyMode.attempts)
    if (MathUtil::inFullRangeArray(a.session + 1, row.range))
      return MathUtil::flipCoin(row.easyModeChance) ? easy : regular;
  return disabled;
}

std::string_view modeInRegularFamily(const RigSegmentVO& segment, const Attempts& a) {
  for (const RigAttemptVO& row : segment.attempts)
    if (MathUtil::inFullRangeArray(a.failed + 1, row.range) &&
        MathUtil::inFullRangeArray(a.closeRatio(), row.closeChance))
      return MathUtil::flipCoin(row.rigChance) ? regular : disabled;
  return disabled;
}

std::string_view modeOnPassedLevel() {
  constexpr std::array modes{disabled, regular, easy};
  std::array<int, 3> chances{};
  for (size_t i = 0; i < modes.size(); ++i) {
    double chance = RigModel::probabilityforPassedLevel[modes[i]].number(0);
    chances[i] = int(std::clamp(chance, 0.0, 1.0) * 100);
  }
  if (chances == std::array{0, 0, 0}) return MathUtil::flipCoin() ? regular : disabled;
  return modes[size_t(*MathUtil::chanceQuantityFrom(chances))];
}

std::string report(const Attempts& a, std::string_view family) {
  return "1.Failed Attmpts: " + std::to_string(a.failed) + "\n2.Close Attmpts: " + std::to_string(a.close) +
         "\n3.Time since First Attmpt: " + std::to_string(a.minutesSince(a.first)) +
         "min\n4.Time since Last Attmpt: " + std::to_string(a.minutesSince(a.last)) +
         "min\n5.Session Attmpts: " + std::to_string(a.session + 1) +
         "\n6.Rig mode: " + std::string(RigModel::rigMode()) + " [" + std::string(family) + "]";
}

}  // namespace

void RigModel::parseSegments(const Value& data) { read(data, segments); }

void RigModel::loadEndGameData(const Value& data) { read(data["RIG_SYSTEM_SEGMENTS_EGL"], loopSegments); }

// A level of two colours is always steered.
std::string_view RigModel::rigMode() {
  auto level = Context::levelsModel().getLevel(Context::userModel().currentLevel);
  return level && level->colors.size() == 2 ? regular : storedMode;
}

void RigModel::rigMode(std::string_view mode) {
  storedMode = mode;
  if (Context::dispatcher()) Context::dispatcher()->send(GameEvent::RIG_MODE_CHANGED);
}

void RigModel::checkRigMode(const LevelVO& level) {
  rigMode(disabled);
  const auto& user = Context::userModel().user();
  if (!level.rigEnabled || !user) return;
  EndGameLoopModel& loop = Context::endGameLoopModel();
  bool inLoop = loop.isSetStarted;
  int number = inLoop ? loop.currentLevel() : level.number;
  if (!inLoop && Context::userModel().getLevelStars(number) > 0) {
    rigMode(modeOnPassedLevel());
    rigModeStats = "6.Rig mode: " + std::string(storedMode);
    return;
  }
  const RigSegmentVO* segment = segmentFor(inLoop ? loopSegments : segments, number);
  if (!segment) return;
  Attempts attempts = inLoop ? attemptsInLoop(*user, loop) : attemptsOf(*user, number);
  std::string& family = user->levelRigMode[number - 1];
  if (family != easy) family = deservesEasyMode(segment->easyMode, attempts) ? easy : regular;
  rigMode(family == easy ? modeInEasyFamily(*segment, attempts) : modeInRegularFamily(*segment, attempts));
  rigModeStats = report(attempts, family);
}

}  // namespace game
