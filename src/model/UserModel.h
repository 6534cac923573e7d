#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "controller/Context.h"
#include "core/service/RemoteService.h"
#include "events/UserEvent.h"
#include "model/vos/QuestVO.h"
#include "model/vos/UserVO.h"
#include "platform/base/Owner.h"
#include "platform/display/Touch.h"
#include "platform/time/Clock.h"
#include "util/SecondsPassed.h"

namespace game {

// The player's account, progress and money.
class UserModel : public platform::Owner {
 public:
  using Value = platform::Value;
  using QuestPtr = std::shared_ptr<QuestVO>;

  static constexpr std::string_view COINS_CURRENCY = "coins", CASH_CURRENCY = "cash";
  inline static const std::string STARS_CURRECY = "coins";   // for new stars
  inline static const std::string LOCKS_CURRENCY = "coins";  // shown beside prices during a level
  inline static const std::string ACTIVE_TIME_CURRENCY = "coins", RATE_GAME_CURRENCY = "coins";
  // By level from 1: the points that end it, and the cash and coins for reaching it.
  inline static Value EXPERIENCE_LEVELS;

  void loadUserData(const Value& record);
  const std::shared_ptr<UserVO>& user() const { return _user; }  // null before the data is there
  // Of the user; 0 or empty when there is none.
  std::string username() const { return _user ? _user->username : ""; }
  std::string photoPath() const { return _user ? _user->photoPath : ""; }
  std::string userPhotoURL() const { return photoPath(); }
  int points() const { return _user ? _user->points : 0; }
  int xpLevel() const { return _user ? _user->xpLevel : 0; }
  int coins() const { return _user ? _user->coins : 0; }
  int cash() const { return _user ? _user->cash : 0; }
  int value() const { return _user ? _user->value : 0; }  // the server's own
  bool hasOpenedChest(int chestNo) const;

  // Progress. Levels of the map count from 1, those of quests from 10001.
  int currentLevel = 0;   // the one that is being played
  QuestPtr currentQuest;  // whose map or level is shown, else null
  int currentQuestNum() const { return currentQuest ? currentQuest->number : 0; }
  int getLevelStars(int levelNo) const;
  int getBestScore(int levelNo) const;
  int getStarsWon(int levelNo, int stars) const;  // more than before
  int getMaxCompletedLevel() const;               // of the map
  int nextLevel() const;                          // after that one
  int nextNewLevel() const;                       // the first one without stars
  int next10Levels() const;                       // the next level, rounded up to a full ten
  int getOverallScore() const;
  int getTotalStars() const;
  void saveUserScore(int score, int stars, std::string_view ending = {});

  struct QuestProgress {
    int completed = 0, total = 0;
  };
  QuestProgress getQuestProgress(const QuestVO& quest) const;
  bool isQuestCompleted(const QuestVO& quest) const;
  int getNextQuestLevel(const std::string& questId) const;
  QuestPtr getQuestByLevelNo(int levelNo) const;
  bool userNeverPlayedQuests() const;
  bool questsAreNew() const;  // open to the player, who has never been there

  // Money. Spending fails when there is too little.
  bool removeCoins(int amount);
  bool removeCash(int amount);
  void alterCoins(int amount);  // here only; the server knows already
  void alterCash(int amount);
  void alterCurrency(int amount, std::string_view currency);

  // Time in the game, which fills up to a bonus. It stands while nobody touches anything.
  int activeTimeLeft() const;  // seconds
  bool activeTimeRunning() const { return _activeTimer != 0; }
  void stopActiveTimer();
  void awardActiveTimeBonus(const platform::Call<const Value&>& callback = {},
                            const platform::Call<const Value&>& onError = {});  // the server decides

  // A reward, once on each platform.
  bool hasRated() const;
  bool rateGame();

  // The account. Phones remember what is set.
  const std::string& userId() const { return _userId; }
  const std::string& password() const { return _password; }
  const std::string& locale() const { return _locale; }
  std::string token() const;  // the social network's
  void setFacebookId(const std::string& id);
  void setPassword(const std::string& password);
  void setToken(const std::string& token);
  void setLocale(const std::string& locale);
  void setBuyer(bool isBuyer);
  void setSplits(double splitPercent, double splitMax);

  // Login through the social network, on phones (UserModelLogin.cpp).
  void startFacebookAPI();
  bool isFacebookAuthenticated() const;  // it knows the player now
  void loginUser();
  void logoutUser();
  void onFBLoggedIn();         // it has opened a session
  bool mergedProfile = false;  // a login that the server hasn't been told of
  // Asks the player, whose answer the network reports.
  void requestPublishPermissions(const std::vector<std::string>& permissions);

 private:
  bool spend(int UserVO::*currency, int amount, const char* method);
  void alter(int UserVO::*currency, int amount);
  void gainExperience(int score);
  void changed();
  void store();

  void logIn(const std::string& id, const std::string& token);
  void mergeGuest(const std::string& id, const std::string& token);
  void changeAccount(const std::string& id, const std::string& token);
  void onLoggedOut();
  void onLoginFailed() { failLogin(); }
  void failLogin(const std::string& error = {});

  void startClocks();
  void restartActiveTime();
  void runActiveTime();
  void onActiveTick();
  void sendActiveTick();
  void onActiveTimeBonus(const Value& granted);
  void onTouch(const platform::TouchEvent& event);

  std::shared_ptr<UserVO> _user;
  std::string _userId{Context::UNIDENTIFIED_ACCOUNT}, _password, _token, _locale;
  bool _isExplicit = false;  // the player himself logs in or out
  platform::Clock::Id _serverClock = 0, _activeTimer = 0;
  SecondsPassed _secondsPassed;         // on the server's clock
  int _activeTime = 0, _lastTouch = 0;  // seconds
  std::shared_ptr<core::RemoteService> _service;
};

}  // namespace game
