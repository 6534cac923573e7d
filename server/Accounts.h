#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "server/Database.h"
#include "server/Friends.h"
#include "server/Player.h"

namespace game {

// Who plays here: the players' records, how they prove who they are, and what they have sent each other.
class Accounts {
 public:
  static inline int mostNewcomers = 50'000;  // accounts that have won nothing yet

  struct Gift {
    std::string id, name, sender, senderName;
  };

  // In a folder, or in memory without one. `scores`: what the levels ask for, by their numbers.
  static platform::Result<std::unique_ptr<Accounts>> open(const std::string& folder,
                                                          const platform::Value& scores = {});

  Database& database() { return *_database; }  // it also holds ranks and recorded games
  // One request's work: all that it changes is kept, or nothing. All functions below are called within it.
  template <class Work>
  bool together(Work work) {
    return _database->together(work);
  }
  Friends& friends() { return _friends; }

  // Whether a text can be a player's id. The id stands in the address of his picture, so it has plain signs
  // only.
  static bool isId(std::string_view text);
  std::optional<Player> find(const std::string& id);
  void save(const Player& player, const Origin& origin);  // `origin`: where the present request comes from
  Player addGuest(const std::string& id = {});  // keeps an id that this server has given him earlier
  Player addMember(const std::string& id);      // the social network's id

  // Each start of the game gets a password of its own. The ten latest ones hold: another tab may be open, and
  // a phone may have missed the answer.
  std::string newPassword(const Player& player);
  bool isPassword(const std::string& id, const std::string& password);
  // The server can't ask the social network whose token this is. So the first token that a member shows is
  // stored, and only this one is accepted from then on.
  bool acceptToken(const std::string& id, const std::string& token);

  // A device sends a call again when the answer was lost. The call's id ("1798761600000-7") is the time when
  // the game started, which names this run of it, and a rising number: the latest number of each run is kept.
  bool isNewCall(const Player& player, const std::string& id);
  void forgetOldRuns(const Player& player);

  // At most ten gifts of one friend wait for a player. A resident (Residents.h) gives each gift back.
  void give(const Player& sender, const std::string& receiver, const std::string& gift);
  std::vector<Gift> giftsFor(const Player& player);
  void forgetGifts(const platform::Value& ids);

 private:
  Accounts(std::unique_ptr<Database> database, const platform::Value& scores)
      : _database(std::move(database)), _friends(*_database, scores) {}
  Player add(Player player);

  std::unique_ptr<Database> _database;
  Friends _friends;
};

}  // namespace game
