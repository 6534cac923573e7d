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

  Database& database() { return *_database; }  // for what else belongs to the players
  // All other functions work within one.
  template <class Work>
  bool together(Work work) {
    return _database->together(work);
  }
  Friends& friends() { return _friends; }

  // As networks give them: others read it in lists, and ask for the face at an address with it.
  static bool isId(std::string_view text);
  std::optional<Player> find(const std::string& id);
  void save(const Player& player, const Origin& origin = {});  // of whoever asks
  Player addGuest(const std::string& id = {});                 // which he had from here, if he was forgotten
  Player addMember(const std::string& id);                     // of the social network

  // Each start of the game gets a password of its own. The older ones still hold: a phone that hasn't heard
  // of the new one goes on with them.
  std::string newPassword(const Player& player);
  bool isPassword(const std::string& id, const std::string& password);
  // Nobody here can ask the social network. So the first token that a member shows is stored; later ones have
  // to be the same.
  bool acceptToken(const std::string& id, const std::string& token);

  // Takes the ids of the calls that wait on a device, and tells which haven't been here before. An id names
  // the device (a page's doesn't), the run of the game and the call's number in it. A device sends its oldest
  // calls first: its runs before that of the first call here have all their answers, and are forgotten.
  std::vector<bool> takeNewCalls(const Player& player, const std::vector<std::string>& queue);

  // Who lives in the wood gives the same back. Only so many of one friend's wait for a player.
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
