#pragma once

#include <array>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/vos/GenericVO.h"
#include "model/vos/BottomSlotVO.h"
#include "model/vos/SlotVO.h"
#include "model/vos/TaskVO.h"
#include "model/vos/ToughSpotVO.h"
#include "util/Grid.h"

namespace game {

// One level, as LevelsModel reads it from the game data. Only `moves`, `is_fuuu` and `rigged` change
// afterwards.
class LevelVO : public core::GenericVO {
 public:
  static constexpr int MOST_MOVES = 9999;

  // From a row of the game data: [number, mode, stars, settings, layout, bottom objects, -, -, top objects].
  explicit LevelVO(const Value& row = {});

  int number = 0;
  std::string mode;           // GameModel::TASKS_MODE or BOSS_MODE
  std::vector<int> colors;    // 1 to n
  std::vector<double> stars;  // percent of `score`, for each star
  int score = 0, time = 0, moves = 0;
  std::vector<std::shared_ptr<TaskVO>> tasks;

  Grid<SlotVO> layout;
  std::vector<BottomSlotVO> bottomObjects, topObjects;
  int initialBosses = 0;
  int entryPointsRowThreshold = 9;  // columns that begin below this row get no new pieces

  // Percent of new pieces.
  int bombRate = 0, crateRate = 0, crateRate2 = 0, mysteryRate = 0, tortoiseRate = 0, ladybugRate = 0,
      silverRate = 0, goldenRate = 0, waterBucketRate = 0;
  int bombMoves = 0;
  int buyerMoves = 0;  // moves for somebody who has bought something; 0 = as the split says
  int bossHits = 0;
  std::vector<std::string> bossThrow;  // a hundred outcomes; the empty ones throw nothing
  int pigXmoves = 0;
  int snowBallDropNumber = 0, snowBallMeltMoves = 0;
  int wbucketHits = 3;
  int spitterMovesIdle = 0;
  bool spitterRotation = false;
  int minionIntelligence = 0, minionsThrown = 0, vdollHits = 0, vdollIntelligence = 0;
  std::array<int, 6> ibs{};  // charge limits of the animals by colour; 0 = the common one

  // Settings that no rule reads.
  Value collect;
  int collectablesMax = 0, collectablesRate = 0, blockersRate = 0, extraTimeRate = 0;

  // Place on the map.
  int mapPos = 0, mapSlice = 1, emptyRowNext = 0;
  bool mapNextRow = false;
  std::string emptyRowSliceNum, sliceAnim;
  std::string quid;  // the id of the level's quest

  std::string addMoves, failedAttempts;  // extra moves, each after so many lost games: two lists in texts
  int minThreshold = 0;                  // duels: the map level that a player must have passed
  int rigEnabled = 0, rigKick = 0;
  double rigLevelIncrease = 2;
  std::map<std::string, ToughSpotVO> toughSpots;  // by "row:column"
  int is_fuuu = 0;                                // this attempt nearly made it
  bool rigged = false;                            // this attempt is steered

  double starPercent(int star) const {  // 1, 2 or 3
    return star > 0 && size_t(star) <= stars.size() ? stars[size_t(star) - 1] : 0;
  }
  void fields(Fields& f) override;  // settings of the same name

 private:
  void readSettings(const Value& settings);  // all other settings
};

}  // namespace game
