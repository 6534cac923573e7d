#pragma once

#include <optional>
#include <string>
#include <vector>

#include "platform/base/Fields.h"

namespace game {

// A player of the tournaments' leaderboard.
struct TLUserVO {
  std::string userId, userName, photo, country;
  int wins = 0, coins = 0;  // won tournaments; what the place earns

  void fields(platform::Fields& f) {
    f("userId", userId), f("userName", userName), f("photo", photo), f("country", country), f("wins", wins),
        f("coins", coins);
  }
};

// One of the leaderboard's lists: who has won most, and who stands beside the player.
class TournamentRanks {
 public:
  using Value = platform::Value;
  static constexpr int BEST_AMOUNT = 50;
  struct Question {
    bool isDaily = true, isOfCountry = false;
    Value toObject() const;  // as the server wants it
    auto operator<=>(const Question&) const = default;
  };
  struct Row {
    int place;
    TLUserVO user;
    bool isCurrentUser = false;
  };

  // None when the server's answer can't be read.
  static std::optional<TournamentRanks> read(const Question& question, const Value& reply);

  std::vector<Row> best() const;
  std::vector<Row> beside() const;  // the player and his neighbours; empty when he has no place

 private:
  void readUsers(const Value& reply);
  void setCoins();
  bool isRanked() const;

  Question _question;
  std::vector<TLUserVO> _users;  // the best ones, then those near the player
  size_t _bestAmount = 0;
  int _currRank = -1;        // the player's index in `_users`
  int _currRankCounter = 0;  // the player's place, when he isn't among the best
  bool _isInTop = false;
  Value _userData;  // what the server knows of the player; false: nothing
};

}  // namespace game
