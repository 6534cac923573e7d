#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "server/Accounts.h"
#include "server/Answerer.h"
#include "server/RecordedGames.h"
#include "server/Today.h"

namespace game {

// The game's server: it gives players their identity, keeps what they reach, and checks who asks.
class GameServer : public Answerer {
 public:
  struct Options {
    std::string folder;             // for players and settings; without one all is forgotten at the end
    std::string assets = "assets";  // the game's own, whose tables hold its rules
    std::string site = {};          // the address by which phones reach it, if not its own
    bool isTrial = false;           // a page's address may say which level to play
    int64_t (*now)() = nullptr;     // seconds since 1970, where another clock than the system's counts
  };
  static platform::Result<std::unique_ptr<GameServer>> open(const Options& options);

  // What the game has to know to talk to this server: a map by the names of its settings. The server makes
  // the secrets among them at its first start.
  const platform::Value& settings() const { return _settings; }
  // The same of an earlier start, for a game that finds this server by its address.
  static platform::Value readSettings(const std::string& folder);

  bool isReplaced() const { return _accounts->database().isReplaced(); }  // the players' file

  static inline int mostOfDay = 5000;               // new players from one address
  static inline uintmax_t leastFree = 100'000'000;  // bytes of the disk, for one more

  std::string address = "http://127.0.0.1";          // by which the game reaches it
  static std::vector<std::string_view> addresses();  // that take a form

 protected:
  Answer answerTo(Question& question) override;

 private:
  using Value = platform::Value;
  GameServer(const Options& options, std::unique_ptr<Accounts> accounts, Value tables, Value settings);

  using Endpoint = Answer (GameServer::*)(const Value&);
  static const std::map<std::string_view, Endpoint>& endpoints();
  Answer answerCall(Question& question);
  Answer answerForm(const Question& question);
  Answer initMobi(const Value& form);
  Answer initMobiGuest(const Value& form);
  Answer mergeGuestToFb(const Value& form);
  Answer getFBData(const Value& form);
  Answer changeLocale(const Value& form);
  Answer deleteApprequests(const Value& form);
  Answer sendRequest(const Value& form);
  Answer openPage(const Value& form);
  Answer promotion(const Value&) { return {_today.games}; }
  Answer otherGame(const Value&) { return {_today.reply["otherGame"]}; }

  // Tournaments.
  Answer getTournamentUsers(const Value& form);
  Answer getGame(const Value& form) { return {_games.find(form)}; }
  Answer storeGame(const Value& form);
  Answer leaderboard(const Value& form);

  bool isSigned(const Value& form, std::string_view id) const;
  const std::string& site() const { return _options.site.empty() ? address : _options.site; }
  std::string facesFor(const Player& player) const;
  std::optional<Player> findPlayer(const std::string& id, const Value& form);
  std::optional<Player> findVisitor(const Value& known);  // of the page
  std::string chooseLocale(std::string_view languages) const;
  static std::string chooseCountry(std::string_view languages);
  bool isFull();
  bool mayJoin();                 // whoever asks, with a new account; maybe after a while
  Value welcome(Player& player);  // on a phone
  Origin origin() const;
  int64_t now() const;

  Options _options;
  std::unique_ptr<Accounts> _accounts;
  Value _tables;
  RecordedGames _games;
  Value _settings;
  Today _today;
  Value _revisions;      // of the assets that came with the game, and their other settings
  std::string _sender;   // of the question that is being answered
  int64_t _wait = 0;     // seconds until he hears the answer
  bool _isBusy = false;  // too many are new where he comes from
  struct Crowd {
    int64_t free = 0;  // when there is as much room again as if nobody had come
    int size = 0;
  };
  std::map<std::string, Crowd> _crowds;  // the day's new players, by address
  int64_t _crowdsSeen = 0;               // the day
  bool _isCrowdTold = false, _isNamelessTold = false, _isFullTold = false;
};

}  // namespace game
