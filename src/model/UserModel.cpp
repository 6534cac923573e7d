#include "model/UserModel.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "controller/GameApp.h"
#include "controller/SetupMap.h"
#include "core/managers/LangManager.h"
#include "core/managers/StorageManager.h"
#include "core/service/ServerQueue.h"
#include "core/utils/DisplayUtil.h"
#include "core/utils/ObjectUtil.h"
#include "model/EndGameLoopModel.h"
#include "model/LevelsModel.h"
#include "model/LivesModel.h"
#include "model/PlayerStore.h"
#include "platform/Machine.h"
#include "platform/extensions/Extensions.h"

using namespace platform;

namespace game {
namespace {

Value anonymous() {
  return Value::map({{"userId", Context::UNIDENTIFIED_ACCOUNT},
                     {"username", "Anonymous"},
                     {"photoPath", "anonymous"},
                     {"xpLevel", 1}});
}

// The numbers of a quest's levels, in their order.
std::vector<int> levelsOf(const std::string& questId) {
  std::vector<int> numbers;
  for (const auto& [number, level] : Context::levelsModel().qlevels())
    if (level->quid == questId) numbers.push_back(number);
  return numbers;
}

// The times of a player's attempts. The store reads them each time that it is written.
class Attempts : public Object {
 public:
  using List = UserVO::ByLevel<int64_t> UserVO::*;
  Attempts(std::shared_ptr<UserVO> user, List list) : _user(std::move(user)), _list(list) {}
  Value plain() const override { return give((*_user).*_list); }

 private:
  std::shared_ptr<UserVO> _user;
  List _list;
};

std::optional<SocialNetwork::Token> accessToken() {
  return machine().extensions ? machine().extensions->social->token() : std::nullopt;
}

void add(int& own, int amount) {
  own = int(std::clamp<int64_t>(int64_t(own) + amount, INT32_MIN, INT32_MAX));
}

std::string_view platformName() { return core::DisplayUtil::getPlatform(Context::isMobile()); }

}  // namespace

void UserModel::loadUserData(const Value& record) {
  auto plain = [](const Value& saved) { return core::ObjectUtil::cloneObject(saved); };
  Value data = plain(record);
  auto user = std::make_shared<UserVO>(data.isMap() ? data : anonymous());
  // The times of attempts are measured with this clock, also when the server doesn't tell the time.
  if (!Context::isOnline() || user->currentTime == 0) user->currentTime = machine().clock.sinceEpoch() / 1000;
  Value stored = plain(Context::storageManager().userData()["userData"]);
  for (const char* list : {"levelFirstAttempts", "levelLastAttempts"})
    if (stored.has(list)) user->fromObject(Value::map({{list, stored[list]}}));
  for (auto* attempts : {&user->levelFirstAttempts, &user->levelLastAttempts})
    for (auto& [index, time] : *attempts) time = std::min(time, user->currentTime);  // the clock was ahead
  _user = std::move(user);
  store();
  changed();
  if (!_serverClock) startClocks();
  restartActiveTime();
}

void UserModel::changed() { Context::dispatcher()->send(UserEvent::USER_DATA_CHANGE, {.user = _user}); }

void UserModel::store() {
  Value record = _user->toObject();
  record.set("levelFirstAttempts", std::make_shared<Attempts>(_user, &UserVO::levelFirstAttempts));
  record.set("levelLastAttempts", std::make_shared<Attempts>(_user, &UserVO::levelLastAttempts));
  PlayerStore::save("userData", record);
}

int UserModel::getLevelStars(int levelNo) const {
  return _user && levelNo > 0 ? UserVO::at(_user->levelStars, levelNo - 1) : 0;
}
int UserModel::getBestScore(int levelNo) const {
  return _user ? UserVO::at(_user->highScores, levelNo - 1) : 0;
}
int UserModel::getStarsWon(int levelNo, int stars) const {
  return std::max(0, stars - getLevelStars(levelNo));
}

int UserModel::getMaxCompletedLevel() const {
  if (!_user) return 0;
  auto at = _user->levelStars.lower_bound(QLEVELS_BEGIN);
  while (at != _user->levelStars.begin())
    if ((--at)->second > 0) return at->first + 1;
  return 0;
}

int UserModel::nextLevel() const {
  int completed = getMaxCompletedLevel();
  return Context::levelsModel().isAllowedLevel(completed + 1) ? completed + 1 : completed;
}

int UserModel::nextNewLevel() const {
  if (!_user) return 0;
  int level = 1;
  while (getLevelStars(level)) ++level;
  return std::min(level, Context::levelsModel().maxBatchedLevel());
}

int UserModel::getOverallScore() const {
  int sum = 0;
  if (_user)
    for (auto [index, score] : _user->highScores) sum += score;
  return sum;
}

int UserModel::getTotalStars() const {
  int sum = 0;
  if (_user)
    for (auto [index, stars] : _user->levelStars) sum += stars;
  return sum;
}

int UserModel::next10Levels() const { return (getMaxCompletedLevel() + 10) / 10 * 10; }

bool UserModel::hasOpenedChest(int chestNo) const {
  return _user && std::ranges::find(_user->chests, chestNo) != _user->chests.end();
}

void UserModel::saveUserScore(int score, int stars, std::string_view ending) {
  int level = currentLevel, index = level - 1;
  UserVO& user = *_user;
  if (score == 0 && getLevelStars(level) == 0 && ending != "endExit") {
    ++user.levelFails[index];
    ++user.levelSessionAttempts[index];
  }
  // A step of an endless set has borrowed the level, and has rewards of its own.
  if (Context::endGameLoopModel().isSetStarted) return changed(), store();
  int newStars = getStarsWon(level, stars);
  user.highScores[index] = std::max(user.highScores[index], score);
  user.levelStars[index] = std::max(user.levelStars[index], stars);
  if (newStars > 0) {
    int prize = Context::config()["STARS_PRIZE"][newStars - 1].whole();
    add(STARS_CURRECY == COINS_CURRENCY ? user.coins : user.cash, prize);
  }
  gainExperience(score);
  changed();
  store();
  auto known = [index](const UserVO::ByLevel<int>& list) {
    return list.contains(index) ? Value(list.at(index)) : Value();
  };
  Context::serverQueue().enqueueCall(
      "UserService", level < QLEVELS_BEGIN ? "saveUserData" : "saveQuestData",
      {level, score, stars, known(user.levelFails), known(user.closeAttempts)});
}

void UserModel::gainExperience(int score) {
  if (!EXPERIENCE_LEVELS.isList()) return;
  add(_user->points, score / 10);
  int reached = 1;
  while (EXPERIENCE_LEVELS[reached].isList() && _user->points >= EXPERIENCE_LEVELS[reached][0].number())
    ++reached;
  bool rose = reached > _user->xpLevel;
  _user->xpLevel = reached;
  if (!rose) return;
  add(_user->cash, EXPERIENCE_LEVELS[reached][1].whole());
  add(_user->coins, EXPERIENCE_LEVELS[reached][2].whole());
  Context::livesModel().refillLives();
}

UserModel::QuestProgress UserModel::getQuestProgress(const QuestVO& quest) const {
  QuestProgress progress;
  for (int level : levelsOf(quest.id)) {
    ++progress.total;
    if (getLevelStars(level)) ++progress.completed;
  }
  return progress;
}

bool UserModel::isQuestCompleted(const QuestVO& quest) const {
  QuestProgress progress = getQuestProgress(quest);
  return progress.completed == progress.total;
}

int UserModel::getNextQuestLevel(const std::string& questId) const {
  std::vector<int> levels = levelsOf(questId);
  if (levels.empty()) return 0;
  auto won = [this](int level) { return getLevelStars(level) > 0; };
  auto next = std::find_if(levels.rbegin(), levels.rend(), won).base();  // after the last one
  return next == levels.end() ? levels.back() : *next;
}

UserModel::QuestPtr UserModel::getQuestByLevelNo(int levelNo) const {
  const LevelsModel& levels = Context::levelsModel();
  auto level = levels.qlevels().find(levelNo);
  if (level == levels.qlevels().end()) return nullptr;
  auto quest = std::ranges::find(levels.quests(), level->second->quid, &QuestVO::id);
  return quest == levels.quests().end() ? nullptr : *quest;
}

bool UserModel::questsAreNew() const {
  return userNeverPlayedQuests() && getMaxCompletedLevel() >= Context::levelsModel().firstQuestAfter();
}

bool UserModel::userNeverPlayedQuests() const {
  return !_user || _user->highScores.lower_bound(QLEVELS_BEGIN) == _user->highScores.end();
}

bool UserModel::removeCoins(int amount) { return spend(&UserVO::coins, amount, "removeCoins"); }
bool UserModel::removeCash(int amount) { return spend(&UserVO::cash, amount, "removeCash"); }

bool UserModel::spend(int UserVO::*currency, int amount, const char* method) {
  if (amount <= 0) return true;  // damaged data may hold a negative price
  if (!_user || (*_user).*currency < amount) return false;
  (*_user).*currency -= amount;
  changed();
  store();
  Context::serverQueue().enqueueCall("UserService", method, {amount});
  return true;
}

void UserModel::alterCoins(int amount) { alter(&UserVO::coins, amount); }
void UserModel::alterCash(int amount) { alter(&UserVO::cash, amount); }

void UserModel::alter(int UserVO::*currency, int amount) {
  if (!_user) return;
  add((*_user).*currency, amount);
  changed();
  store();
}

void UserModel::alterCurrency(int amount, std::string_view currency) {
  if (currency == COINS_CURRENCY) alterCoins(amount);
  if (currency == CASH_CURRENCY) alterCash(amount);
}

// Account

bool UserModel::hasRated() const { return !_user || bool(_user->ratings[platformName()]); }

bool UserModel::rateGame() {
  if (hasRated()) return false;
  _user->ratings.set(platformName(), true);
  int bonus = Context::config()["RATE_PANEL_BONUS"].whole();
  (RATE_GAME_CURRENCY == COINS_CURRENCY ? _user->coins : _user->cash) += bonus;
  changed();
  store();
  Context::serverQueue().enqueueCall("UserService", "rateGame", {platformName()});
  return true;
}

std::string UserModel::token() const {
  auto access = accessToken();
  bool isHeld = Context::isMobile() && !SetupMap::MOBILE_SIMULATOR_TESTING && !_token.empty();
  return isHeld ? access.value_or(SocialNetwork::Token()).text : _token;
}

bool UserModel::isFacebookAuthenticated() const {
  auto access = accessToken();
  return access && access->expires > machine().clock.sinceEpoch();
}

// An account that is new on this device goes on with the language and the sounds that are set here.
void UserModel::setFacebookId(const std::string& id) {
  _userId = id;
  core::StorageManager& storage = Context::storageManager();
  if (id.empty() || id == storage.activeUser()) return;
  Value before = storage.userData(), now = storage.userData(id);
  std::vector<const char*> kept{"locale", "music", "sounds"};
  if (Context::isRegisteredGuest())  // what the server can't hand over to him
    kept.insert(kept.end(), {"tournament", "untoldLocale"});
  for (const char* key : kept)
    if (!now.has(key) && before.has(key)) now.set(key, before[key]);
  storage.activeUser(id);
}

void UserModel::setPassword(const std::string& password) {
  _password = password;
  PlayerStore::save("password", password);
}

void UserModel::setToken(const std::string& token) {
  _token = token;
  if (SetupMap::MOBILE_SIMULATOR_TESTING && !token.empty()) PlayerStore::save("token", token);
}

void UserModel::setLocale(const std::string& locale) {
  if (locale == _locale) return;
  _locale = locale;
  Context::langManager().locale(locale);
  PlayerStore::save("locale", locale);
  Context::dispatcher()->send(UserEvent::LOCALE_CHANGE);
}

void UserModel::setBuyer(bool isBuyer) { PlayerStore::save("isBuyer", isBuyer); }

void UserModel::setSplits(double splitPercent, double splitMax) {
  PlayerStore::save("splitPercent", std::trunc(splitPercent));
  PlayerStore::save("splitMax", std::trunc(splitMax));
}

}  // namespace game
