#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "server/Database.h"
#include "server/Player.h"

namespace game {

// Who plays here: the players' records, how they prove who they are, and what they have sent each other.
class Accounts {
 public:
  struct Gift {
    std::string id, name;
    Player sender;
  };

  // In a folder, or in memory without one.
  static platform::Result<std::unique_ptr<Accounts>> open(const std::string& folder);

  Database& database() { return *_database; }  // for what else belongs to the players
  // All other functions work within one.
  template <class Work>
  bool together(Work work) {
    return _database->together(work);
  }

  std::optional<Player> find(const std::string& id);
  void save(const Player& player);
  Player addGuest();
  Player addMember(const std::string& id);              // of the social network
  std::vector<Player> friendsOf(const Player& player);  // all members, and who lives in the wood

  // Each start of the game gets a password of its own. The older ones still hold: a phone that hasn't heard
  // of the new one goes on with them.
  std::string newPassword(const Player& player);
  bool isPassword(const std::string& id, const std::string& password);
  // Nobody here can ask the social network, so the first token that a member shows is the one to show.
  bool isToken(const std::string& id, const std::string& token);

  // False when this call of the player's has been here before. Ids rise within a run of the game.
  bool isNewCall(const Player& player, const std::string& call);
  // A device always sends its whole queue, so its runs that are no longer there have all their answers.
  void forgetAnswered(const Player& player, const std::vector<std::string>& queue);

  // Who lives in the wood gives the same back.
  void give(const Player& sender, const std::string& receiver, const std::string& gift);
  std::vector<Gift> giftsFor(const Player& player);
  void forgetGift(const std::string& id);

 private:
  explicit Accounts(std::unique_ptr<Database> database) : _database(std::move(database)) {}
  Player add(Player player);

  std::unique_ptr<Database> _database;
};

}  // namespace game
