#pragma once

#include <map>
#include <string>
#include <vector>

#include "platform/base/Fields.h"

namespace game {

// What the server knows of a player. Times are seconds since 1970.
struct Player {
  using Fields = platform::Fields;
  using Value = platform::Value;

  struct Result {
    int score = 0, stars = 0, fails = 0, close = 0;
    void fields(Fields& f) { f("score", score), f("stars", stars), f("fails", fails), f("close", close); }
  };
  struct Helper {
    std::string name;
    int amount = 0;
    int64_t nextGift = 0;  // when the next one may be accepted
    void fields(Fields& f) { f("name", name), f("amount", amount), f("nextGift", nextGift); }
  };
  struct Lives {
    int held = 4, slots = 4;
    int64_t growsSince = 0, unlimitedUntil = 0;

    void fields(Fields& f) {
      f("held", held), f("slots", slots);
      f("growsSince", growsSince), f("unlimitedUntil", unlimitedUntil);
    }
    void grow(int64_t now, int lifeTime);
    // A life that was won, or that has grown back: the game tells both in the same way.
    void add(int64_t now, int lifeTime);
    void remove(int64_t now, int lifeTime);
    Value told(int64_t now, int lifeTime);  // as the game reads it
  };
  struct Daily {
    int64_t lastDay = 0, lastFreeSpin = 0, lastTimeBonus = 0;  // the first two are days, not seconds
    int returnDays = 0;
    int freePrize = 0;  // of that free spin
    void fields(Fields& f) {
      f("lastDay", lastDay), f("lastFreeSpin", lastFreeSpin), f("lastTimeBonus", lastTimeBonus);
      f("returnDays", returnDays), f("freePrize", freePrize);
    }
  };
  struct Tournaments {
    int wins = 0, losses = 0, attempts = 0;
    int64_t nextStart = 0;
    int64_t lastWinDay = 0;  // a day, not seconds
    int winsThatDay = 0;
    int64_t lastPaidDay = 0;  // whose ranks have brought him his coins

    void fields(Fields& f) {
      f("wins", wins), f("losses", losses), f("attempts", attempts), f("nextStart", nextStart);
      f("lastWinDay", lastWinDay), f("winsThatDay", winsThatDay), f("lastPaidDay", lastPaidDay);
    }
    void end(bool isWin, int64_t today);
  };
  struct Sale {
    std::string id;
    int64_t end = 0;
    void fields(Fields& f) { f("id", id), f("end", end); }
  };
  struct Step {  // a level of a generated set
    int number = 0, wins = 0, fails = 0, close = 0;
  };
  // The generated sets of levels for players who have passed all others.
  struct Loop {
    int level = 1, completedSets = 0, seed = 0;
    std::vector<Step> history;
    bool isActive = false;
    int64_t expire = 0;

    void fields(Fields& f) {
      f("current_level", level), f("completed_sets", completedSets), f("seed", seed), f("history", history);
      f("active", isActive), f("expire", expire);
    }
    void begin(int newSeed);
    Step& step(int number);  // of the history
  };

  std::string id, username, photoPath = "anonymous", locale = "en";
  std::string country;  // his phone's, "de", for the duels' ranks; empty when it names none
  bool isGuest = true, isBuyer = false;
  std::string page;        // the address at which he has the web page open; none on a phone
  std::string mergedInto;  // the account that has taken over what a guest had
  static constexpr int FIRST_COINS = 100, MOST = 1'000'000'000;  // MOST: of each thing that he can have
  int points = 0, xpLevel = 1, coins = FIRST_COINS, cash = 0;
  std::map<int, Result> levels;  // by number
  std::vector<Helper> helpers;
  Value ratings = Value::map();     // platforms on which the player has rated the game
  Value lifeSentTo = Value::map();  // by friend: when he may get the next one
  std::vector<int> trophies;
  Lives lives;
  Daily daily;
  Tournaments tournaments;
  Sale sale;
  Loop loop;

  void fields(Fields& f);
  static Player read(const std::string& record);
  std::string record() const;
  Helper& helper(const std::string& name);
  int maxCompletedLevel() const;
  void takeOver(Player& guest, int64_t now, int mostSlots);  // of lives

  // As the game reads them.
  Value userData(int64_t now) const;
  Value friendData() const;
  Value profile(int64_t now) const;
  Value helpersData(int64_t now) const;

 private:
  void writeResults(Value& data, bool isOwn) const;
};

// A list of four numbers.
void take(const platform::Value& from, Player::Step& step);
platform::Value give(const std::vector<Player::Step>& steps);

void alter(int& own, int64_t amount);  // what a player has: never below 0, nor above MOST

}  // namespace game
