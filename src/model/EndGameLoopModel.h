#pragma once

#include <array>
#include <memory>

#include "model/vos/LevelVO.h"
#include "model/vos/LoopInfoVO.h"
#include "platform/base/Owner.h"
#include "platform/time/Clock.h"

namespace game {

// For players who have passed all levels: sets of known ones, drawn by a seed, with gifts on the way. When
// new levels of the map appear, a set that was begun stays open for a while.
class EndGameLoopModel : public platform::Owner {
 public:
  using Value = platform::Value;

  void loadGameData(const Value& data);
  void loadData(const Value& data);  // the player's set; a new one when there is none

  // A step: its level, its start, its result.
  void generateLevel();
  void run();
  void endGame(int levelNo, std::string_view ending);
  bool isSetStarted = false;  // one of its levels is being prepared or played

  int currentSet() const { return _completedSets + 1; }
  int currentLevel() const { return _step; }  // the step of the set, from 1
  const std::shared_ptr<LevelVO>& currentLevelVO() const { return _currentLevelVO; }
  int totalLevels() const { return _info.numLevels; }
  int levelsLeft() const { return totalLevels() - (_step - 1); }
  const std::vector<int>& rewardLevels() const { return _info.rewardLevels; }
  const Value& rewards() const { return _info.rewards; }
  int winCoinReward() const { return _info.winCoinReward; }
  const Value& levelRewards() const { return _levelRewards; }  // the gift of the step that was won, or none
  int64_t expireTime() const { return _expireTime; }           // the server's, in seconds; -1: none
  int expireTimeOut() const;                                   // seconds left; 0: none
  int getAttemptsNo() { return historyCell()[2]; }             // lost games at this step
  int getCloseNo() { return historyCell()[3]; }                // lost games that were nearly won
  std::vector<int> attempt() { return {getAttemptsNo(), getCloseNo(), 0, 0, 0, 0}; }
  bool isAvailable() const;
  bool showEndGameTutorial() const;
  bool showEndGameArrow() const;
  void isMapActive(bool active);

  // The steps from behind one gift up to the next one.
  struct Band {
    int index, startLevelNo, endLevelNo;
    int delta() const { return endLevelNo - startLevelNo; }
  };
  Band getLevelRewardParamsByLevelNo(int step) const;

  // Settings of the game data; times in seconds.
  int autoCloseTime = 0;
  int iceMeltDelayBeforeGiftBox = 0;
  int delayBeforeCloseButtonEnabled = 0, delayBeforeCloseButtonEnabledWithGiftBox = 0;
  std::vector<double> mammothIdleDelayRange;
  int showEndGameTutorialForXSets = 0;  // 0: in all
  int showEndGameArrowForXSets = 0;
  void fields(platform::Fields& f);

 protected:
  void made() override;

 private:
  using Pool = std::vector<int>;
  using Pools = std::array<Pool, 3>;  // easy, medium, hard
  using Cell = std::array<int, 4>;    // step, won, failed, nearly made it

  void generateNewSet(bool advance);
  void generateInfo();
  void restore(const Value& data);
  void stretchSet();
  Pools knownLevels() const;
  int drawLevel(int step, Pools& pools) const;
  Cell& historyCell();

  void winStep(int levelNo);
  void loseStep();
  void awardStats(const Value& gift, int box, int levelNo) const;
  void onEndGameLoop();

  void setExpireTime();
  void expireTime(int64_t time) { _expireTime = time, setExpireTime(); }
  void onTick();
  void checkToExpireSet();
  void checkToExpireRemove();
  void checkToExpireDo();
  void saveDataToStorage();

  Value _levelPool, _sets;
  LoopInfoVO _info;
  int _step = 1, _completedSets = 0, _seed = 0;
  std::vector<Cell> _history;
  bool _active = false;
  bool _isNewSet = false;  // the server doesn't know it yet
  int64_t _expireTime = -1;
  platform::Clock::Id _timer = 0;
  Value _levelRewards;
  std::shared_ptr<LevelVO> _currentLevelVO;
};

}  // namespace game
