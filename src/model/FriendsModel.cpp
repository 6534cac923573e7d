#include "model/FriendsModel.h"

#include <algorithm>

#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "controller/GameApp.h"
#include "core/service/ServerQueue.h"
#include "model/HelpersModel.h"
#include "model/LevelsModel.h"
#include "model/UserModel.h"
#include "platform/Machine.h"

using namespace platform;

namespace game {
namespace {

using Friends = FriendsModel::Friends;
using FriendPtr = FriendsModel::FriendPtr;

void sortByName(Friends& friends) { std::ranges::stable_sort(friends, {}, &FriendVO::username); }

void sortByScore(Friends& friends, int levelNo) {
  std::ranges::stable_sort(friends, std::greater(),
                           [levelNo](const FriendPtr& each) { return each->getBestScore(levelNo); });
}

// Of the map; quest levels, whose numbers are higher, don't count.
int furthestLevel(const FriendPtr& friendVO) {
  const auto& scores = friendVO->highScores;
  auto quests = scores.lower_bound(QLEVELS_BEGIN);
  return quests == scores.begin() ? 0 : std::prev(quests)->first + 1;
}

FriendPtr find(const Friends& friends, std::string_view id) {
  auto found = std::ranges::find(friends, id, &FriendVO::userId);
  return found == friends.end() ? nullptr : *found;
}

}  // namespace

void FriendsModel::made() {
  Owner::made();
  machine().clock.every(1, {*this, [this] { onTick(); }});
}

void FriendsModel::loadGameFriends(const Value& list) {
  if (!list.isList()) return;
  _gameFriends.clear();
  for (const Value& record : list.items()) {
    auto friendVO = std::make_shared<FriendVO>(record);
    if (friendVO->userId.empty() || isGameFriend(friendVO->userId)) continue;
    std::erase_if(_invitedFriends, [&](const FriendPtr& each) { return each->userId == friendVO->userId; });
    _gameFriends.push_back(std::move(friendVO));
  }
  sortByName(_gameFriends);
}

void FriendsModel::registerFacebookFriends(const Value& list) {
  if (!list.isList()) return;
  _invitedFriends.clear();
  for (const Value& record : list.items()) {
    auto friendVO = std::make_shared<FriendVO>(Value::map({{"userId", record["uid"]},
                                                           {"username", record["first_name"]},
                                                           {"photoPath", record["pic_square"]}}));
    if (!isGameFriend(friendVO->userId)) _invitedFriends.push_back(std::move(friendVO));
  }
  sortByName(_invitedFriends);
  Context::dispatcher()->send(UserEvent::FRIENDS_CHANGE);
}

void FriendsModel::loadTFriends(const Value& list) {
  if (!list.isList()) return;
  _tourneyFriends.clear();
  for (const Value& record : list.items())
    if (auto player = std::make_shared<FriendVO>(record); !player->userId.empty())
      _tourneyFriends.push_back(std::move(player));
}

void FriendsModel::clearAllFriends() {
  _gameFriends.clear();
  _invitedFriends.clear();
}

Friends FriendsModel::allFriends() const {
  Friends all = _invitedFriends;
  all.insert(all.end(), _gameFriends.begin(), _gameFriends.end());
  sortByName(all);
  return all;
}

Friends FriendsModel::getFriendsToInvite() const {
  Friends left = _invitedFriends;
  std::erase_if(left, [](const FriendPtr& each) { return each->invitationSent; });
  return left;
}

void FriendsModel::invite(const std::vector<std::string>& friendIds) {
  if (!Context::callsMap().inviteFriends(give(friendIds))) return;
  for (const std::string& id : friendIds)
    if (FriendPtr invited = getInvitedFriendById(id)) invited->invitationSent = true;
}

FriendPtr FriendsModel::myself() const {
  const auto& user = Context::userModel().user();
  return user ? std::make_shared<FriendVO>(user->toObject()) : nullptr;
}

FriendPtr FriendsModel::getFriendById(std::string_view id) const {
  if (FriendPtr found = find(_gameFriends, id)) return found;
  const auto& user = Context::userModel().user();
  return user && user->userId == id ? myself() : nullptr;
}

FriendPtr FriendsModel::getInvitedFriendById(std::string_view id) const { return find(_invitedFriends, id); }

std::string FriendsModel::getFriendPhoto(std::string_view id) const {
  FriendPtr found = getFriendById(id);
  return found ? found->photoPath : "";
}

bool FriendsModel::canSendLife(const FriendVO& friendVO) const {
  return ENABLE_LIFE_GIFT && friendVO.sendLifeCooldown <= 0;
}

bool FriendsModel::areFriendsForLives() const {
  return std::ranges::any_of(_gameFriends, [this](const FriendPtr& each) { return canSendLife(*each); });
}

void FriendsModel::sendLife(const std::vector<std::string>& friendIds) {
  if (friendIds.empty()) return;
  Value ids = Value::list();
  for (const std::string& id : friendIds) {
    FriendPtr friendVO = getFriendById(id);
    if (!friendVO || !canSendLife(*friendVO)) continue;
    friendVO->sendLifeCooldown = toInt32(Context::config()["SEND_LIFE_COOLDOWN"].number(0) * 3600);
    ids.push(id);
  }
  if (ids.size()) {
    Context::serverQueue().enqueueCall("FriendsService", "sendLives", {ids});
    Context::callsMap().sendGifts(std::string(HelpersModel::LIFE_GIFT), ids);
  }
  Context::dispatcher()->send(UserEvent::FRIENDS_LIVES_SENT);
}

void FriendsModel::onTick() {
  int passed = _secondsPassed();
  bool over = false;
  for (const FriendPtr& each : _gameFriends)
    if (each->sendLifeCooldown > 0) over |= (each->sendLifeCooldown -= passed) <= 0;
  if (over) Context::dispatcher()->send(UserEvent::FRIENDS_LIVES_SENT);
}

int FriendsModel::getBestScore(std::string_view friendId, int levelNo) const {
  FriendPtr found = getFriendById(friendId);
  return found ? found->getBestScore(levelNo) : 0;
}

int FriendsModel::getTotalFinishedLevels(std::string_view friendId) const {
  FriendPtr found = getFriendById(friendId);
  return found ? int(std::ranges::count_if(found->levelStars,
                                           [](const auto& level) { return level.second > 0; }))
               : 0;
}

Friends FriendsModel::getTopScoresProvider(int levelNo, bool includeMyself) const {
  Friends top = _gameFriends;
  if (FriendPtr me = includeMyself ? myself() : nullptr) top.push_back(std::move(me));
  std::erase_if(top, [levelNo](const FriendPtr& each) { return each->getBestScore(levelNo) <= 0; });
  sortByScore(top, levelNo);
  return top;
}

FriendPtr FriendsModel::getLevelOpponent(int levelNo) const {
  Friends top = getTopScoresProvider(levelNo, false);
  return top.empty() ? nullptr : top.front();
}

Friends FriendsModel::getLevelFriends(int levelNo) const {
  Friends there;
  std::ranges::copy_if(_gameFriends, std::back_inserter(there),
                       [levelNo](const FriendPtr& each) { return furthestLevel(each) == levelNo; });
  sortByScore(there, levelNo);
  return there;
}

}  // namespace game
