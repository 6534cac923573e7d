#pragma once

#include <array>
#include <memory>
#include <string_view>

#include "platform/base/Owner.h"
#include "platform/base/Value.h"

namespace game {

class FriendVO;

// Who meets whom in a tournament: eight players on the seats 0 to 7, four winners on 8 to 11, the final on 12
// and 13.
class TournamentBrackets : public platform::Owner {
 public:
  // `stored`: a tournament to go on with, from `toObject`. Without one, or a broken one, a new one begins.
  explicit TournamentBrackets(platform::Value stored) : _stored(std::move(stored)) {}
  platform::Value toObject() const;

  using Player = std::shared_ptr<FriendVO>;
  static constexpr int SEATS = 14, FIRST_ROUND_SEATS = 8;
  enum class Users { asked, here, missing };  // the others, whom the server names

  Users users() const { return _users; }  // told by GameEvent::T_USERS_CHANGE
  int currRound() const { return _round; }
  void prepareToNextRound();  // the player has won, and others

  int playerSeat() const { return _playerSeat; }                                // in this round
  const Player& player(int seat) const { return _seats[size_t(seat)].player; }  // null on an empty seat
  const Player& getOpponent() const { return player(opponentOf(_playerSeat)); }
  int cameFrom(int seat) const { return _seats[size_t(seat)].from; }  // the seat that it won on
  int firstSeat() const;                                              // of this round's; the others follow it
  int lastSeat() const;

 protected:
  void made() override;

 private:
  struct Seat {
    Player player;
    int from = -1;
  };
  static int opponentOf(int seat) { return seat ^ 1; }
  static int nextOf(int seat) { return FIRST_ROUND_SEATS + seat / 2; }
  bool restore(const platform::Value& stored);
  void onUsers(std::string_view text);
  void finishAsking(Users users);

  platform::Value _stored;
  std::array<Seat, SEATS> _seats;
  Users _users = Users::asked;
  int _round = 1, _playerSeat = 0;
};

}  // namespace game
