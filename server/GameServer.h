#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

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
  // The settings of a server that runs already, from its folder.
  static platform::Value readSettings(const std::string& folder);

  bool isReplaced() const { return _accounts->database().isReplaced(); }  // players.db

  static inline int mostOfDay = 5000;               // new players from one address
  static inline uintmax_t leastFree = 100'000'000;  // bytes of the disk, or strangers get no new accounts

  std::string address = "http://127.0.0.1";  // by which the game reaches it

 protected:
  Answer answerTo(Question& question) override;

 private:
  using Value = platform::Value;
  GameServer(const Options& options, std::unique_ptr<Accounts> accounts, Value tables, Value settings);

  // Where a request comes from.
  struct Visit {
    std::string sender;  // the address; empty when no web server stands before this one
    Origin origin;
    bool isBusy = false;  // he has no account, and can't get one now: he has to come again later
  };
  Answer answerCall(Question& question, const Visit& visit);
  Answer answerForm(const Question& question, Visit& visit);

  using Endpoint = Answer (GameServer::*)(const Value& form, Visit& visit);
  Answer initMobi(const Value& form, Visit& visit);
  Answer initMobiGuest(const Value& form, Visit& visit);
  Answer mergeGuestToFb(const Value& form, Visit& visit);
  Answer getFBData(const Value& form, Visit& visit);
  Answer changeLocale(const Value& form, Visit& visit);
  Answer deleteApprequests(const Value& form, Visit& visit);
  Answer sendRequest(const Value& form, Visit& visit);
  Answer openPage(const Value& form, Visit& visit);
  Answer promotion(const Value&, Visit&) { return {_today.games}; }
  Answer otherGame(const Value&, Visit&) { return {_today.reply["otherGame"]}; }

  // Tournaments.
  Answer getTournamentUsers(const Value& form, Visit& visit);
  Answer getGame(const Value& form, Visit&) { return {_games.find(form)}; }
  Answer storeGame(const Value& form, Visit& visit);
  Answer leaderboard(const Value& form, Visit& visit);

  // Newcomers.
  bool admit(Visit& visit);
  bool isDiskFull();
  bool isCrowded(const std::string& sender);
  void warn(const std::string& text);

  // On a phone.
  std::optional<Player> signIn(const std::string& id, const Value& form, Visit& visit);
  Value startOnPhone(Player& player, const Visit& visit);

  // In the page (GameServerPage.cpp).
  struct Visitor {
    Player player;
    std::string token;
  };
  std::optional<Visitor> findVisitor(const Value& known);
  Visitor addVisitor(const Value& known, const std::string& languages);
  Value startInPage(const Visitor& visitor);
  Value pageRevisions() const;

  bool isSigned(const Value& form, std::string_view id) const;
  const std::string& site() const { return _options.site.empty() ? address : _options.site; }
  std::string facesFor(const Player& player) const;
  std::string chooseLocale(std::string_view languages) const;
  Origin originOf(const std::string& sender) const;
  int64_t now() const;

  Options _options;
  std::unique_ptr<Accounts> _accounts;
  Value _tables;
  RecordedGames _games;
  Value _settings;
  Today _today;
  Value _config;  // config.json of the assets: their revisions, and addresses for the page
  struct Crowd {
    int64_t since;  // the first player came
    int size = 0;
  };
  std::map<std::string, Crowd> _crowds;  // one day's new players, by address
  int64_t _crowdsDay = 0;                // this day
  Seldom _warning;
};

}  // namespace game
