#pragma once

#include <array>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/managers/AssetsManager.h"
#include "model/vos/LevelNumbers.h"
#include "model/vos/LevelVO.h"
#include "model/vos/MapAnimationVO2.h"
#include "model/vos/QuestVO.h"

namespace game {

// The catalogue of all levels, by their numbers.
class LevelsModel : public platform::Owner {
 public:
  using Value = platform::Value;
  using Levels = std::map<int, std::shared_ptr<LevelVO>>;

  inline static int MOVES_MODIFIER = 0;        // added to the moves of all levels of the map
  inline static double movesSplitPercent = 0;  // of their moves that buyers lose, at most `movesSplitMax`
  inline static int movesSplitMax = 0;

  // From the game data's tables.
  void loadLevels(const Value& rows);
  void loadQuests(const Value& rows);
  void loadAnimations(const Value& rows);

  std::shared_ptr<LevelVO> getLevel(int number) const;  // null when there is none
  // Of an unknown level these are 0 or empty.
  int getLevelThreshold(int star, int number) const;     // the score for star 1, 2 or 3
  double getLevelStarLimit(int star, int number) const;  // the same as a share of the full meter
  std::string getMode(int number) const;
  std::string getModeTexture(int number) const;
  int getBossesNo(int number) const;
  std::vector<core::AtlasRecord> gameAtlases(int number) const;

  bool isAllowedLevel(int number) const { return levels().contains(number); }
  int maxBatchedLevel() const;  // the last released level of the map
  std::string batchedLevelsReleaseDate() const;
  int firstQuestAfter() const;            // the map level that opens the first quest
  void splitMoves(int afterLevelNo = 0);  // takes moves from buyers on all later levels; once a run

  const Levels& levels() const { return _tables[0]; }
  const Levels& tlevels() const { return _tables[1]; }
  const Levels& qlevels() const { return _tables[2]; }
  const std::vector<std::shared_ptr<QuestVO>>& quests() const { return _quests; }
  const std::map<std::string, std::shared_ptr<MapAnimationVO2>>& animations() const { return _animations; }

 private:
  static size_t tableOf(int number) { return (number >= TLEVELS_BEGIN) + (number >= QLEVELS_BEGIN); }

  std::array<Levels, 3> _tables;
  std::vector<std::shared_ptr<QuestVO>> _quests;
  std::map<std::string, std::shared_ptr<MapAnimationVO2>> _animations;
  bool _split = false;
};

}  // namespace game
