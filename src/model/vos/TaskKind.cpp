#include "model/vos/TaskKind.h"

#include <algorithm>

#include "events/ScoreEvent.h"
#include "model/vos/SlotVO.h"
#include "model/vos/TaskVO.h"

namespace game {
namespace {

using T = TaskVO;
using E = ScoreEvent;

constexpr TaskKind kinds[] = {
    {T::COLLECT_ITEMS_TASK, "", "", E::DESTROY_GEM.name},  // its piece has picture and text
    {T::COLLECT_ALL_ITEMS_TASK, "basket", "gem_basket", E::DESTROY_GEM.name},
    {T::COLLECT_CRATES_TASK, "blocker", "crates", E::SCORE_REMOVE_BLOCKER.name},
    {T::COLLECT_CBASKETS_TASK, "cbasket", "cbasket", E::SCORE_REMOVE_CBASKET.name},
    {T::COLLECT_MOLES_TASK, "mole", "mole", E::SCORE_REMOVE_MOLE.name},
    {T::COLLECT_TORTOISE_TASK, "tortoise", "tortoise", E::SCORE_REMOVE_TORTOISE.name},
    {T::COLLECT_CAGES_TASK, "cageditem", "cage", E::SCORE_REMOVE_CAGE.name},
    {T::COLLECT_TOADSTOOLS, "toadstool", "toadstool", E::SCORE_REMOVE_TOADSTOOL.name},
    {T::COLLECT_WATER_SPOTS, "waterSpot", "waterspot", E::SCORE_REMOVE_JELLY.name, 0, "waterSpot"},
    {T::COLLECT_LADYBUGS_TASK, "ladybug", "ladybug", E::SCORE_REMOVE_LADYBUG.name},
    {T::COLLECT_BLUEBERRIES_TASK, "bluberry", "blueberry", E::DESTROY_GEM.name, SlotVO::COLOR_BLUEBERRY},
    {T::COLLECT_COINS_TASK, "coin", "coin", E::DESTROY_GEM.name, SlotVO::COLOR_GOLD_COIN},
    {T::COLLECT_SPIDER_WEBS_TASK, "virus", "swebs", E::SCORE_REMOVE_VIRUS.name}};

}  // namespace

std::span<const TaskKind> TaskKind::all() { return kinds; }

TaskKind TaskKind::of(std::string_view taskType) {
  auto found = std::ranges::find(kinds, taskType, &TaskKind::taskType);
  return found == std::end(kinds) ? TaskKind{taskType, taskType, taskType} : *found;
}

bool TaskKind::takes(const ScoreEvent& event, std::string_view name) const {
  return name == reason && (!color || color == event.color) && (cover.empty() || cover == event.gemType);
}

}  // namespace game
