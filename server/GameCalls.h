#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "server/Accounts.h"

namespace game {

// The game's remote calls, as one request makes them. Their rules are the game's own, by the tables of its
// data: what has happened on the player's screen happens here once more.
struct GameCalls {
  Accounts& accounts;
  const platform::Value& tables;
  int64_t now;                                 // seconds since 1970
  std::string people;                          // the address of the players' pictures
  Origin origin;                               // of whoever asks
  std::optional<Friends::Ids> receivers = {};  // of the player's gifts, once he has sent one

  std::string photoOf(const std::string& member) const { return people + "/" + member + "/picture"; }

  // The clock may have been ahead for a while: no time that is kept lies further ahead than its own longest
  // wait.
  void settle(Player& player) const;
  // "UserService.removeCoins": what it gives, or why it is refused.
  platform::Result<platform::Value> call(std::string_view name, Player& player,
                                         const platform::Value& arguments);
  static bool has(std::string_view name);
};

}  // namespace game
