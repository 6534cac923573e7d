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
  static inline int mostNewcomers = 50'000;  // who have won nothing yet

  struct Gift {
    std::string id, name, sender, senderName;
  };

  // In a folder, or in memory without one. `scores`: what the levels ask for, by their numbers.
  static platform::Result<std::unique_ptr<Accounts>> open(const std::string& folder,
                                                          const platform::Value& scores = {});

  Database& database() { return *_database; }  // it also holds ranks and recorded games
  // Everything else is done within `work`, and all of it or nothing is kept.
  template <class Work>
  bool together(Work work) {
    return _database->together(work);
  }
  Friends& friends() { return _friends; }

  // Other players get it in lists, and it stands in the address of his picture: so only plain signs are
  // taken.
  static bool isId(std::string_view text);
  std::optional<Player> find(const std::string& id);
  void save(const Player& player, const Origin& origin);  // `origin`: where the present request comes from
  Player addGuest(const std::string& id = {});  // an id that he had from here before he was forgotten
  Player addMember(const std::string& id);      // the social network's

  // Each start of the game gets a password of its own. The ten latest ones hold: another tab may be open, and
  // a phone may have missed the answer.
  std::string newPassword(const Player& player);
  bool isPassword(const std::string& id, const std::string& password);
  // The server can't ask the social network whose token this is. So the first one that a member shows is
  // stored, and he has to show the same ever after.
  bool acceptToken(const std::string& id, const std::string& token);

  // A device may send a call twice, when the answer was lost. Its id ("1798761600000-7") names the run of the
  // game and the call's number in it, which rises: so the latest one of each run is kept.
  bool isNewCall(const Player& player, const std::string& id);
  void forgetOldRuns(const Player& player);

  // Those who live in the wood (Residents.h) give back what they get. At most ten gifts of one friend wait
  // for a player.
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
