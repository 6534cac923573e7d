#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "server/Accounts.h"

namespace game {

// The game's remote calls. What has happened on the player's screen is done here once more, by the same
// tables of game data. Each request has a `GameCalls` of its own.
struct GameCalls {
  Accounts& accounts;
  const platform::Value& tables;
  int64_t now;                                 // seconds since 1970
  std::string people;                          // the address of the players' pictures
  Origin origin;                               // where the request comes from
  std::optional<Friends::Ids> receivers = {};  // of lives; looked up once, when the first life is sent
  int64_t made = now;                          // when the player did what this call tells

  std::string photoOf(const std::string& member) const { return people + "/" + member + "/picture"; }

  // "UserService.removeCoins": what it gives, or why it is refused.
  platform::Result<platform::Value> call(std::string_view name, Player& player,
                                         const platform::Value& arguments);
};

}  // namespace game
