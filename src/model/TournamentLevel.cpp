#include "model/TournamentLevel.h"

#include <algorithm>

#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "core/service/ScriptCaller.h"
#include "core/utils/ArrayUtil.h"
#include "core/utils/ObjectUtil.h"
#include "model/LevelsModel.h"
#include "model/TournamentSystem.h"
#include "model/UserModel.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"

using namespace platform;
using core::ObjectUtil;

namespace game {
namespace {

// The recorded games that beginners play against, by round.
constexpr int FIRST_RECORDS[] = {731, 729, 725};

bool isForced(int level) { return level > TLEVELS_BEGIN; }

}  // namespace

void TournamentLevel::find(const Value& wishes) {
  TournamentSystem& tournament = Context::tourneySystem();
  int round = std::clamp(tournament.currRound(), 1, int(std::size(FIRST_RECORDS))) - 1;
  tournament.forcedLevel = ObjectUtil::toInt(wishes["tLevel"]);
  int level = isForced(tournament.forcedLevel) ? tournament.forcedLevel : 0;
  bool isBeginner = tournament.userNeverWon() && !level;
  tournament.forcedRecord = isBeginner ? FIRST_RECORDS[round] : ObjectUtil::toInt(wishes["tRecord"]);
  if (wishes["newTLevel"].boolean()) return takeAny();
  core::ScriptCaller::call(CallsMap::TGAME_ACTION_ENDPOINT + "/getGame",
                           {*this, [this](std::string_view reply) { onRecord(reply); }},
                           {*this, [this] { takeAny(); }},
                           Value::map({{"record_id", tournament.forcedRecord},
                                       {"setTourneyLevel", level},
                                       {"max_level", Context::userModel().getMaxCompletedLevel()},
                                       {"round_num", round}}));
}

void TournamentLevel::onRecord(std::string_view reply) {
  TournamentSystem& tournament = Context::tourneySystem();
  auto record = parseJson(reply);
  if (!record || !record->isMap() || !(*record)["status"].boolean(true)) return takeAny();
  auto opponent = tournament.brackets() ? tournament.brackets()->getOpponent() : nullptr;
  if (!tournament.bot().initializeWithData(*record, opponent)) {
    log(Level::warning, "tournament", "the server's recorded game can't be played");
    return takeAny();
  }
  _onFound(tournament.bot().levelId());
}

// Any level that the player is ready for, else the easiest.
void TournamentLevel::takeAny() {
  const auto& all = Context::levelsModel().tlevels();
  int forced = Context::tourneySystem().forcedLevel, passed = Context::userModel().getMaxCompletedLevel();
  if (isForced(forced) && all.contains(forced)) return _onFound(forced);
  std::vector<int> candidates;
  std::shared_ptr<LevelVO> easiest;
  for (const auto& [number, level] : all) {
    if (level->minThreshold <= 0) continue;
    if (level->minThreshold <= passed) candidates.push_back(number);
    if (!easiest || level->minThreshold < easiest->minThreshold) easiest = level;
  }
  if (candidates.empty()) return _onFound(easiest ? easiest->number : 0);
  _onFound(core::ArrayUtil::getRandomElement(candidates));
}

}  // namespace game
