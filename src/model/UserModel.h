#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "model/vos/QuestVO.h"
#include "model/vos/UserVO.h"
#include "platform/base/Owner.h"

namespace game {

// The player's account, progress and money.
class UserModel : public platform::Owner {
 public:
  using Value = platform::Value;

  void loadUserData(const Value& record);
  const std::shared_ptr<UserVO>& user() const { return _user; }  // null before the data is there

  std::string userId() const;  // "unidentified" before an account is known
  std::string token() const;   // the social network's
  int currentLevel = 0;        // the one that is being played
  int getLevelStars(int levelNo) const;
  int getBestScore(int levelNo) const;
  int getStarsWon(int levelNo, int stars) const;  // more than before
  int getMaxCompletedLevel() const;
  int nextLevel() const;
  void saveUserScore(int score, int stars, std::string_view ending);
  void alterCoins(int amount);  // here only; the server knows already

  int currentQuestNum() const;  // 0 outside quests
  std::shared_ptr<QuestVO> getQuestByLevelNo(int levelNo) const;
  bool userNeverPlayedQuests() const;
  bool hasRated() const;
  std::string photoPath() const;

 private:
  std::shared_ptr<UserVO> _user;
};

}  // namespace game
