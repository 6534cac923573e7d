#include "model/LevelsModel.h"

#include <algorithm>

#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "core/utils/ArrayUtil.h"
#include "core/utils/ObjectUtil.h"

using namespace platform;

namespace game {
namespace {

// What a slot's piece is drawn from, by its codes; the first row that fits holds.
struct Pictures {
  std::string_view codes;
  std::vector<std::string> atlases;
};
const Pictures pictures[] = {{"=", {"game2"}},
                             {"eE", {"game7"}},
                             {"f", {"game5"}},
                             {"A", {"game3"}},
                             {"sS$@#", {"game4"}},
                             {"Vv", {"game6"}},
                             {"gGb", {"game8"}},
                             {"cC", {"game9"}},
                             {"Tn", {"game11"}},
                             {"P", {"game12"}},
                             {"?", {"game13", "game4", "game2", "game12"}},
                             {"B", {"game14"}},
                             {"m", {"game4", "game15"}},
                             {"Mt", {"game16"}},
                             {"Kk", {"game17"}},
                             {"W", {"game8", "game17"}},
                             {"UiIL", {"game17"}}};

}  // namespace

void LevelsModel::loadLevels(const Value& rows) {
  _tables = {};
  for (const Value& row : rows.items()) {
    auto level = std::make_shared<LevelVO>(row);
    if (level->number < TLEVELS_BEGIN) level->moves += MOVES_MODIFIER;
    _tables[tableOf(level->number)][level->number] = level;
  }
}

void LevelsModel::loadQuests(const Value& rows) {
  _quests.clear();
  for (const Value& row : rows.items()) _quests.push_back(std::make_shared<QuestVO>(row));
}

void LevelsModel::loadAnimations(const Value& rows) {
  _animations.clear();
  for (const Value& row : rows.items()) {
    auto animation = std::make_shared<MapAnimationVO2>(row);
    _animations[animation->id] = animation;
  }
}

std::shared_ptr<LevelVO> LevelsModel::getLevel(int number) const {
  const Levels& table = _tables[tableOf(number)];
  auto found = table.find(number);
  return found == table.end() ? nullptr : found->second;
}

int LevelsModel::getLevelThreshold(int star, int number) const {
  auto level = getLevel(number);
  return level ? toInt32(level->starPercent(star) * level->score / 100) : 0;
}

double LevelsModel::getLevelStarLimit(int star, int number) const {
  auto level = getLevel(number);
  return level ? level->starPercent(star) / 100 : 0;
}

std::string LevelsModel::getMode(int number) const {
  auto level = getLevel(number);
  return level ? level->mode : "";
}

std::string LevelsModel::getModeTexture(int number) const {
  std::string mode = getMode(number);
  return mode.empty() ? mode : mode + "Mode";
}

int LevelsModel::getBossesNo(int number) const {
  auto level = getLevel(number);
  return level ? level->initialBosses : 0;
}

std::vector<core::AtlasRecord> LevelsModel::gameAtlases(int number, const std::vector<std::string>&) const {
  auto level = getLevel(number);
  if (!level) return {};
  std::vector<std::string> names;
  auto add = [&](bool needed, const std::vector<std::string>& atlases) {
    if (needed) names.insert(names.end(), atlases.begin(), atlases.end());
  };
  add(number >= 2, {"game1"});
  add(level->crateRate > 0 || level->crateRate2 > 0, {"game2"});
  add(level->waterBucketRate > 0, {"game7"});
  add(level->silverRate > 0 || level->goldenRate > 0, {"game8"});
  add(level->tortoiseRate > 0, {"game11"});
  add(level->bombRate > 0, {"game14"});
  add(level->mysteryRate > 0, {"game13", "game4", "game2", "game12"});
  add(!level->bottomObjects.empty(), {"game17"});
  add(level->snowBallDropNumber > 0 && level->snowBallMeltMoves > 0, {"game16"});
  add(!level->bossThrow.empty(), {"game4", "game2"});
  for (auto [row, column] : slotsOf(level->layout)) {
    const std::string& codes = level->layout.get(row, column).content;
    auto fits = [&](const Pictures& row) { return codes.find_first_of(row.codes) != codes.npos; };
    if (auto found = std::ranges::find_if(pictures, fits); found != std::end(pictures))
      add(true, found->atlases);
  }
  return SetupMap::prepareAtlases(core::ArrayUtil::createUniqueCopy(names));
}

int LevelsModel::maxBatchedLevel() const {
  int given = core::ObjectUtil::toInt(Context::config()["LEVELS_BATCHING"]["maxLevel"]);
  return given || levels().empty() ? given : levels().rbegin()->first + 1;
}

std::string LevelsModel::batchedLevelsReleaseDate() const {
  return core::ObjectUtil::toString(Context::config()["LEVELS_BATCHING"]["releaseDate"], "...");
}

void LevelsModel::splitMoves(int afterLevelNo) {
  if (_split || movesSplitPercent == 0) return;
  _split = true;
  for (auto level = levels().upper_bound(afterLevelNo); level != levels().end(); ++level) {
    LevelVO& vo = *level->second;
    int less = std::min(movesSplitMax, toInt32(roundHalfUp(vo.moves * movesSplitPercent / 100)));
    vo.moves = vo.buyerMoves > 0 ? vo.buyerMoves : vo.moves - less;
  }
}

}  // namespace game
