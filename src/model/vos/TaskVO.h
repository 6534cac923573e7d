#pragma once

#include <string>
#include <string_view>

#include "core/vos/GenericVO.h"

namespace game {

// One goal of a level.
class TaskVO : public core::GenericVO {
 public:
  static constexpr std::string_view COLLECT_ITEMS_TASK = "collectItems";  // pieces of one colour: `target`
  static constexpr std::string_view COLLECT_ALL_ITEMS_TASK = "collectAllItems";
  static constexpr std::string_view COLLECT_CRATES_TASK = "collectCrates";
  static constexpr std::string_view COLLECT_CBASKETS_TASK = "collectCBaskets";
  static constexpr std::string_view COLLECT_MOLES_TASK = "collectMoles";
  static constexpr std::string_view COLLECT_TORTOISE_TASK = "collectTortoise";
  static constexpr std::string_view COLLECT_CAGES_TASK = "collectCages";
  static constexpr std::string_view COLLECT_TOADSTOOLS = "collectToadstools";
  static constexpr std::string_view COLLECT_WATER_SPOTS = "collectWaterSpots";
  static constexpr std::string_view COLLECT_LADYBUGS_TASK = "collectLadybugs";
  static constexpr std::string_view COLLECT_BLUEBERRIES_TASK = "collectBlueberries";
  static constexpr std::string_view COLLECT_COINS_TASK = "collectCoins";
  static constexpr std::string_view COLLECT_SPIDER_WEBS_TASK = "collectSpiderwebs";
  static constexpr std::string_view COLLECT_WATER_BUCKETS = "collectWaterBuckets";

  std::string taskType;
  int target = 0;
  int amount = 0;
  int achieved = 0;  // rises when an item lands on the goals bar
  // An item that goes beyond the amount closes the goal, once the move is over.
  enum Flying { open, overflown, closed };
  int flyingItemsStatus = open;
  int flyingLocks = 0;  // items that fly to the bar; the board isn't stable before they land

  explicit TaskVO(const Value& obj = {}) { fromObject(obj); }
  void fields(Fields& f) override {
    f("taskType", taskType), f("target", target), f("amount", amount), f("achieved", achieved);
    f("flyingItemsStatus", flyingItemsStatus), f("flyingLocks", flyingLocks);
  }
  bool done() const { return achieved >= amount; }
};

}  // namespace game
