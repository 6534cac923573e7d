#pragma once

#include <string>
#include <string_view>

#include "platform/base/Owner.h"

namespace game {

// Whatever is asked of servers at once, and all statistics.
class CallsMap : public platform::Owner {
 public:
  using Value = platform::Value;

  // Statistics of a level.
  inline static bool isBuyer = false;       // a booster was bought in this attempt
  inline static int movesLeftAtEnding = 0;  // when the finale began
  inline static bool hasLiked = false;
  inline static std::string roundHash;  // names the attempt
  static void generateLevelplayHash();
  void addStatsEvent(std::string_view type, const Value& data, std::string_view category = "appStats");
  void sendStatsEvents();
  void funnel(const std::string& name);  // a step, once a run
  static std::string_view starsAchieved(int stars);

  // The loop of generated sets.
  void startEndGame(int seed, int levelCount);
  void completeEndGame(int level, const Value& awards, bool setComplete = true);
  void failEndGame(int level, bool isClose);
  void setEndGameExpire(int levelsRemaining, platform::Call<const Value&> onResult,
                        platform::Call<> onError = {});
  void removeEndGameExpire();
  void setEndGameActive(bool active);
};

}  // namespace game
