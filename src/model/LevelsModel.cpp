#include "model/LevelsModel.h"

#include <algorithm>

#include "controller/Context.h"
#include "core/utils/ObjectUtil.h"

using namespace platform;

namespace game {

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

int LevelsModel::maxBatchedLevel() const {
  int given = core::ObjectUtil::toInt(Context::config()["LEVELS_BATCHING"]["maxLevel"]);
  return given || levels().empty() ? given : levels().rbegin()->first + 1;
}

std::string LevelsModel::batchedLevelsReleaseDate() const {
  return core::ObjectUtil::toString(Context::config()["LEVELS_BATCHING"]["releaseDate"], "...");
}

int LevelsModel::firstQuestAfter() const {
  int first = 999999;
  for (const auto& quest : _quests) first = std::min(first, quest->afterLevel);
  return first;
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
