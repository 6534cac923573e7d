#include "controller/StatsController.h"

#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "model/EndGameLoopModel.h"

using namespace platform;

namespace game {

void StatsController::specialEventsStat(std::string_view action, bool completed) {
  const EndGameLoopModel& loop = Context::endGameLoopModel();
  int expiry = loop.expireTime();
  Context::callsMap().addStatsEvent("special_events",
                                    Value::map({{"round_hash", CallsMap::roundHash()},
                                                {"server", false},
                                                {"action", action},
                                                {"reason", ""},
                                                {"event_type", "endgame"},
                                                {"event_id", std::to_string(loop.currentSet())},
                                                {"completed", completed},
                                                {"expiry_timestamp", expiry < 0 ? Value(nullptr) : expiry},
                                                {"total_levels", loop.totalLevels()},
                                                {"num_levels_left", loop.levelsLeft()},
                                                {"set_num", loop.currentSet()}}));
}

void StatsController::awardStat(std::string_view currency, int value, std::string_view type,
                                std::string_view currencyType, int level) {
  if (value == 0 || currency.empty()) return;
  Context::callsMap().addStatsEvent("event_award", Value::map({{"currency_name", currency},
                                                               {"currency_val", value},
                                                               {"award_type", type},
                                                               {"currency_type", currencyType},
                                                               {"level_id", level},
                                                               {"round_hash", CallsMap::roundHash()}}));
}

}  // namespace game
