#include <algorithm>

#include "controller/SetupMap.h"
#include "model/LevelsModel.h"

namespace game {
namespace {

using Names = std::vector<std::string>;

const Names mystery = {"game13", "game4", "game2", "game12"};

// By the codes of a slot: of what stands there, and of what lies on its tile.
const std::vector<std::pair<std::string, Names>> byCodes = {
    {"=", {"game2"}},           {"eE", {"game7"}},  {"f", {"game5"}},   {"A", {"game3"}},
    {"sS$@#", {"game4"}},       {"Vv", {"game6"}},  {"gGb", {"game8"}}, {"cC", {"game9"}},
    {"Tn", {"game11"}},         {"P", {"game12"}},  {"?", mystery},     {"B", {"game14"}},
    {"m", {"game4", "game15"}}, {"Mt", {"game16"}}, {"Kk", {"game17"}}, {"W", {"game8", "game17"}},
    {"UiIL", {"game17"}}};

}  // namespace

std::vector<core::AtlasRecord> LevelsModel::gameAtlases(int number) const {
  auto level = getLevel(number);
  if (!level) return {};
  Names names;
  auto add = [&](bool needed, const Names& more) {
    for (const std::string& name : more)
      if (needed && std::ranges::find(names, name) == names.end()) names.push_back(name);
  };
  add(number >= 2, {"game1"});
  add(level->crateRate > 0 || level->crateRate2 > 0, {"game2"});
  add(level->waterBucketRate > 0, {"game7"});
  add(level->silverRate > 0 || level->goldenRate > 0, {"game8"});
  add(level->tortoiseRate > 0, {"game11"});
  add(level->bombRate > 0, {"game14"});
  add(level->mysteryRate > 0, mystery);
  add(!level->bottomObjects.empty(), {"game17"});
  add(level->snowBallDropNumber > 0 && level->snowBallMeltMoves > 0, {"game16"});
  add(!level->bossThrow.empty(), {"game4", "game2"});
  for (auto [row, column] : slotsOf(level->layout))
    for (const auto& [codes, atlases] : byCodes)
      add(level->layout.get(row, column).content.find_first_of(codes) != std::string::npos, atlases);
  return SetupMap::prepareAtlases(names);
}

}  // namespace game
