#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "model/vos/FriendVO.h"
#include "platform/base/Owner.h"
#include "util/SecondsPassed.h"

namespace game {

// Friends from the social network: those who play, and those who may be invited. Both lists are in the order
// of names.
class FriendsModel : public platform::Owner {
 public:
  using Value = platform::Value;
  using FriendPtr = std::shared_ptr<FriendVO>;
  using Friends = std::vector<FriendPtr>;

  // These change nothing when `list` is no list.
  void loadGameFriends(const Value& list);
  void registerFacebookFriends(const Value& list);
  void loadTFriends(const Value& list);  // the players of the tournament

  void clearAllFriends();

  const Friends& gameFriends() const { return _gameFriends; }
  int gameFriendsCount() const { return int(_gameFriends.size()); }
  const Friends& invitedFriends() const { return _invitedFriends; }  // who can be invited
  const Friends& tourneyFriends() const { return _tourneyFriends; }  // in the server's order
  Friends allFriends() const;
  FriendPtr myself() const;                            // null before the player's data is there
  FriendPtr getFriendById(std::string_view id) const;  // a friend who plays, or the player; else null
  FriendPtr getInvitedFriendById(std::string_view id) const;
  bool isGameFriend(std::string_view id) const { return getFriendById(id) != nullptr; }
  std::string getFriendPhoto(std::string_view id) const;  // empty for others

  // Friends who were invited are left out until the lists are loaded anew.
  Friends getFriendsToInvite() const;
  void invite(const std::vector<std::string>& friendIds);

  // Lives as gifts: one for each friend in SEND_LIFE_COOLDOWN hours.
  inline static bool ENABLE_LIFE_GIFT = false;
  bool canSendLife(const FriendVO& friendVO) const;
  bool areFriendsForLives() const;
  void sendLife(const std::vector<std::string>& friendIds);  // to those who may get one now

  int getBestScore(std::string_view friendId, int levelNo) const;
  int getTotalFinishedLevels(std::string_view friendId) const;
  // Friends with points on the level, the best first.
  Friends getTopScoresProvider(int levelNo, bool includeMyself = true) const;
  FriendPtr getLevelOpponent(int levelNo) const;  // the best of them; null when there is none
  Friends getLevelFriends(int levelNo) const;     // whose furthest level this is, the best first

 protected:
  void made() override;

 private:
  void onTick();

  Friends _gameFriends, _invitedFriends, _tourneyFriends;
  SecondsPassed _secondsPassed;
};

}  // namespace game
