#pragma once

#include <memory>

#include "model/vos/LevelVO.h"
#include "platform/base/Owner.h"

namespace game {

// For players who have passed all levels: sets of known ones, drawn by a seed, with gifts on the way.
class EndGameLoopModel : public platform::Owner {
 public:
  using Value = platform::Value;

  void loadGameData(const Value& data);
  void loadData(const Value& data);
  void generateLevel();
  void run();
  void endGame(int levelNo, std::string_view ending);

  bool isSetStarted = false;  // one of its levels is being prepared or played
  int currentSet() const;
  int currentLevel() const;  // the step of the set
  const std::shared_ptr<LevelVO>& currentLevelVO() const { return _currentLevelVO; }
  int totalLevels() const;
  int levelsLeft() const;
  int expireTime() const;  // -1: none
  int getAttemptsNo();
  int getCloseNo();
  std::vector<int> attempt();
  bool isAvailable() const;
  void isMapActive(bool active);

 private:
  std::shared_ptr<LevelVO> _currentLevelVO;
};

}  // namespace game
