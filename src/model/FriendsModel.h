#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "model/vos/FriendVO.h"
#include "platform/base/Owner.h"
#include "util/SecondsPassed.h"

namespace game {

// Friends from the social network: those who play, and those who may be invited. Both in the order of their
// names.
class FriendsModel : public platform::Owner {
 public:
  using Value = platform::Value;
  using FriendPtr = std::shared_ptr<FriendVO>;
  using Friends = std::vector<FriendPtr>;

  // None given changes nothing.
  void loadGameFriends(const Value& list);
  void registerFacebookFriends(const Value& list);
  void loadTFriends(const Value& list);  // who plays in the tournament

  void clearAllFriends();

  const Friends& gameFriends() const { return _gameFriends; }
  int gameFriendsCount() const { return int(_gameFriends.size()); }
  const Friends& invitedFriends() const { return _invitedFriends; }  // who don't play yet
  const Friends& tourneyFriends() const { return _tourneyFriends; }  // in the server's order
  Friends allFriends() const;
  FriendPtr myself() const;                            // null before the player's data is there
  FriendPtr getFriendById(std::string_view id) const;  // who plays, the player too; else null
  FriendPtr getInvitedFriendById(std::string_view id) const;
  bool isGameFriend(std::string_view id) const { return getFriendById(id) != nullptr; }
  std::string getFriendPhoto(std::string_view id) const;  // empty when he isn't known

  // Who was asked once is left alone until the lists are loaded anew.
  Friends getFriendsToInvite() const;
  void invite(const std::vector<std::string>& friendIds);

  // Lives as gifts: one for each friend in so many hours.
  inline static bool ENABLE_LIFE_GIFT = false;
  bool canSendLife(const FriendVO& friendVO) const;
  bool areFriendsForLives() const;
  void sendLife(const std::vector<std::string>& friendIds);  // to those of them who may get one now

  int getBestScore(std::string_view friendId, int levelNo) const;
  int getTotalFinishedLevels(std::string_view friendId) const;
  // Who has points on the level, the best first.
  Friends getTopScoresProvider(int levelNo, bool includeMyself = true) const;
  FriendPtr getLevelOpponent(int levelNo) const;  // the best friend there; null when there is none
  Friends getLevelFriends(int levelNo) const;     // whose furthest level it is, the best first

 protected:
  void made() override;

 private:
  void onTick();

  Friends _gameFriends, _invitedFriends, _tourneyFriends;
  SecondsPassed _secondsPassed;
};

}  // namespace game
