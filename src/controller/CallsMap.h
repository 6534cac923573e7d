#pragma once

#include <memory>
#include <set>
#include <string>
#include <string_view>

#include "controller/SetupMap.h"
#include "core/service/RemoteService.h"
#include "platform/time/Clock.h"

namespace game {

// Whatever is asked of servers at once: the game's own, the hosting page and the social network. All
// statistics go through it, too (CallsMapStats.cpp). This is the page's build of it; MobileCallsMap is the
// phone's.
class CallsMap : public platform::Owner {
 public:
  using Value = platform::Value;
  static constexpr std::string_view APP_STATS_CATEGORY = "appStats", USER_STATS_CATEGORY = "userStats";
  static constexpr std::string_view PUBLISH_PERMISSION = "publish_actions";
  static constexpr size_t MAX_FRIENDS = 50;  // asked at once

  // Addresses come with the first reply or the page's parameters. An empty one switches its feature off.
  inline static std::string STATS_ENDPOINT, FUNNEL_ENDPOINT, TOURNEY_FUNNEL_ENDPOINT;
  inline static std::string AWS_INIT_ENDPOINT, AWS_RELAY_ENDPOINT, AWS_STREAM_NAME, AWS_EXPERIMENT_ID;
  inline static std::string AWS_LB_INIT_ENDPOINT, AWS_LB_RELAY_ENDPOINT, AWS_LB_STREAM_NAME;
  inline static bool IS_BROWSER_AWS_COMPAT = false;
  inline static std::string CROSS_PROMO_STATS_ENDPOINT;
  inline static std::string TUSERS_ENDPOINT, TL_ENDPOINT, TGAME_ACTION_ENDPOINT;  // tournaments
  inline static std::string RATE_PAGE;  // of the social network, where its players rate the game
  inline static Value THIRD_PARTY_LOGIN;

  // Of the level's attempt.
  inline static bool isBuyer = false;       // a booster was bought in it
  inline static int movesLeftAtEnding = 0;  // when the finale began

  inline static bool hasLiked = false;

  // The game's server.
  void getFBData(platform::Call<std::string_view> callback);
  void deleteApprequests(const Value& requestIds, platform::Call<> onDone = {});
  // The player's choice. Until the server has heard it, it counts more than the language that a server's
  // first answer tells, which is taken by the second function.
  void changeLocale(const std::string& locale);
  void takeLocale(const std::string& told);

  // The hosting page. Friends are lists of ids; longer ones are cut. Without any the player is asked for
  // them.
  void registerCallbacks();
  void getGrantedPermissions();
  void requestMissingPermissions(const std::string& permissions);
  virtual bool inviteFriends(Value friends = {});  // false: nobody could be asked
  virtual void sendGifts(const std::string& gift, Value friends);
  void isUserFan();
  virtual void likeMe();

  void gotoURL(const std::string& url, const Value& variables = {}, bool openNewWindow = true);
  virtual bool canRate() const { return !RATE_PAGE.empty(); }  // there is a place for it
  virtual void rateGame();
  void contactUs(const std::string& userName, const std::string& userId);  // a mail to CONTACT_US_MAIL

  // Posts to the social network wait until the player permits them; only the latest does.
  bool hasPublishPermission() const;
  void hasPublishPermission(bool value);
  void addPendingOGCall(const std::string& endpoint, const Value& data);
  void executePendingOGCalls();

  // The loop of generated sets.
  void startEndGame(int seed, int levelCount);
  void completeEndGame(int level, const Value& awards, bool setComplete = true);
  void failEndGame(int level, bool isClose);
  void setEndGameExpire(int levelsRemaining, const platform::Call<const Value&>& onResult,
                        const platform::Call<const Value&>& onError = {});
  void removeEndGameExpire();
  void setEndGameActive(bool active);

  // Statistics wait in the player's data until something sends them; a batch that fails is lost.
  void addStatsEvent(std::string_view type, Value data, std::string_view category = APP_STATS_CATEGORY);
  void sendStatsEvents();
  void initAWSStats() { initStream(_mainStream); }
  void initAWSLBSTats() { initStream(_leaderboardStream); }
  void prepareToSendTournamentStat(std::string_view endType);
  static std::string_view starsAchieved(int stars);

  // Steps of the player's way, each once a run.
  void funnel(const std::string& event);
  void funnelT(const std::string& event);  // in tournaments

  // Names for what belongs to one attempt.
  static void generateLevelplayHash();
  static void generateRoundHash();  // of a tournament
  static const std::string& roundHash() { return _levelplayHash.empty() ? _roundHash : _levelplayHash; }

  // Signatures of requests.
  static std::string signUser();  // with the key

 protected:
  static std::string signGuest();  // the key alone
  static std::string signStream();

  static void cutFriends(Value& friends);

 private:
  // A way on which copies of the statistics go to a data service: by the page, which needs credentials, or by
  // a relay.
  struct Stream {
    const char *queue, *credentials;  // their names in the player's data
    const std::string &initEndpoint, &relayEndpoint, &name;
    const bool& isOn;
    const char* error;
    Value auth{};
    platform::Clock::Id renewal = 0;
  };

  core::RemoteService& endGameService();
  void addStreamEvent(std::string_view type, const Value& data);
  void addToStream(Stream& stream, Value record);
  void sendStream(Stream& stream);
  void initStream(Stream& stream);
  void requestCredentials(Stream& stream);

  Value _pendingOGCalls = Value::list();  // {endpoint, data}
  bool _hasPublishPermission = false;
  std::shared_ptr<core::RemoteService> _endGameService;
  Stream _mainStream{"awsStats",         "awsAuth",       AWS_INIT_ENDPOINT,
                     AWS_RELAY_ENDPOINT, AWS_STREAM_NAME, SetupMap::SEND_STATS,
                     "Stats Error"};
  Stream _leaderboardStream{"awsLBStats",          "awsLBAuth",        AWS_LB_INIT_ENDPOINT,
                            AWS_LB_RELAY_ENDPOINT, AWS_LB_STREAM_NAME, SetupMap::SEND_LB_STATS,
                            "LB Stats Error"};
  std::set<std::string> _funnel, _funnelT;  // steps that were taken
  inline static std::string _roundHash, _levelplayHash;
};

}  // namespace game
