#include <algorithm>

#include "ads/AdManager.h"
#include "ads/AdvertStats.h"
#include "ads/event/AdEvent.h"
#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "controller/GameApp.h"
#include "controller/SetupMap.h"
#include "core/events/ScreenEvent.h"
#include "core/utils/MathUtil.h"
#include "events/MapEvent.h"
#include "events/OpenAlertEvent.h"
#include "events/OpenPanelEvent.h"
#include "events/Openings.h"
#include "events/TutorialEvent.h"
#include "model/FriendsModel.h"
#include "model/GameModel.h"
#include "model/LevelsModel.h"
#include "model/PromotionModel.h"
#include "model/TutorialsModel.h"
#include "model/UserModel.h"
#include "util/PendingEvents.h"

using core::ScreenEvent;
using platform::Value;

// What a level's result leaves for the map to tell.
namespace game {
namespace {

bool lists(const Value& levels, int levelNo) {
  return std::ranges::any_of(levels.items(), [&](const Value& level) { return level.whole() == levelNo; });
}

// The player has passed a friend, who got no further than this level.
void addPassedFriend(PendingEvents& pending, int levelNo) {
  auto friends = Context::friendsModel().getLevelFriends(levelNo);
  if (friends.empty()) return;
  const FriendVO& passed = *friends.front();
  pending.events.push_back(
      {OpenPanelEvent::PASSED_FRIEND_PANEL,
       {.initObj = with(PassedFriend{passed.username, passed.userId, levelNo,
                                     Context::userModel().photoPath(), passed.photoPath})}});
}

// Now and then friends may be given lives.
bool asksForLives() {
  const Value& rule = Context::config()["SEND_LIVES_LEVELS"];
  int afterGames = rule["showAfterGames"].whole();
  return Context::isFBConnected() && afterGames > 0 &&
         Context::gameModel().gameSessionsCounter % afterGames == 0 &&
         Context::friendsModel().areFriendsForLives() && Context::userModel().getMaxCompletedLevel() >= 3 &&
         core::MathUtil::flipCoin(rule["showChance"].number());
}

// What asks for a rating, a like, or friends.
void addPrompts(PendingEvents& pending, const LevelResult& result) {
  const Value& config = Context::config();
  UserModel& user = Context::userModel();
  int levelNo = result.levelNo;
  bool first = result.oldStars == 0, won = result.ending == GameModel::END_SUCCESS;
  if (first && levelNo > 1) {
    if (won && lists(config["RATE_PANEL_LEVELS"], levelNo) && !user.hasRated() &&
        Context::callsMap().canRate())
      pending.events.push_back(OpenPanelEvent::RATE_PANEL);
    else if (!Context::isMobile() && lists(config["LIKE_PANEL_LEVELS"], levelNo) && !CallsMap::hasLiked)
      pending.events.push_back(OpenPanelEvent::LIKE_PANEL);
  }
  bool amongFriends = Context::isFBConnected() && user.getMaxCompletedLevel() == levelNo;
  const auto& levels = Context::levelsModel().levels();
  bool goesOn = levels.upper_bound(levelNo) != levels.end();
  if (amongFriends && first && levelNo >= 3 && goesOn) addPassedFriend(pending, levelNo);
  if (amongFriends && lists(config["INVITE_FRIENDS_LEVELS"], levelNo) &&
      !Context::friendsModel().invitedFriends().empty())
    pending.events.push_back(OpenPanelEvent::INVITE_FRIENDS_PANEL);
  else if (asksForLives())
    pending.events.push_back(OpenPanelEvent::SEND_LIVES_PANEL);
}

// What the world map does after a level, one after the other.
std::shared_ptr<PendingEvents> buildPendingEventsList(const LevelResult& result) {
  auto pending = std::make_shared<PendingEvents>();
  auto& events = pending->events;
  UserModel& user = Context::userModel();
  int levelNo = result.levelNo;
  bool first = result.oldStars == 0, won = result.ending == GameModel::END_SUCCESS;

  if (Context::adManager().offers(AdTriggerVO::RETURN_TO_MAP)) {
    pending->result.push_back(AdEvent::SHOW_AD_AFTER_LEVEL);
    AdvertStats::addAward("returnToMap", Value::map({{"app_version", SetupMap::BUILD_VERSION}}));
    Context::callsMap().sendStatsEvents();
  }
  if (result.step)
    pending->result.push_back({OpenPanelEvent::LEVEL_END_PANEL_EGL, {.initObj = with(result)}});
  else
    pending->result.push_back(
        {OpenPanelEvent::LEVEL_END_PANEL, {.initObj = with(result), .centerOnScreen = !Context::isMobile()}});
  if (Context::isOnline()) addPrompts(*pending, result);
  if (PromotionModel::shouldDisplay()) events.push_back(OpenPanelEvent::CROSS_PROMOTION_PANEL);
  if (first && won) pending->houses.push_back(levelNo);
  if (first && won && levelNo == user.getMaxCompletedLevel()) {
    int next = TutorialsModel::TUTORIALS_DEBUG ? levelNo : user.nextLevel();
    pending->lesson = {TutorialEvent::TRIGGER_TUTORIAL,
                       {.trigger = TutorialEvent::TUTORIAL_TRIGGER_RETURN_TO_MAP, .triggerValue = next}};
  }
  return pending;
}

// After a duel: the next round, or how the tournament went.
std::shared_ptr<PendingEvents> buildTourneyPendingEventsList(const LevelResult& result) {
  auto pending = std::make_shared<PendingEvents>();
  if (SetupMap::ALLOW_TQA)
    pending->result.push_back({OpenAlertEvent::TOURNAMENT_INFO_ALERT, {.initObj = with(result)}});
  if (result.ending == GameModel::END_SUCCESS && result.round < SetupMap::TOURNAMENT_ROUNDS)
    pending->result.push_back(OpenPanelEvent::TOURNAMENT_START_PANEL);
  else
    pending->result.push_back({OpenPanelEvent::TOURNAMENT_END_LEVEL_PANEL, {.initObj = with(result)}});
  return pending;
}

}  // namespace

ScreenEvent GameModel::returnToMap(const LevelResult& result) {
  int levelNo = result.levelNo;
  if (levelNo <= QLEVELS_BEGIN) {
    auto pending = result.round ? buildTourneyPendingEventsList(result) : buildPendingEventsList(result);
    return {.screenName = GameApp::MAP_SCREEN, .initObj = Value::map({{"pendingEvents", pending}})};
  }
  auto pending = std::make_shared<PendingEvents>();
  pending->result.push_back({MapEvent::TRY_RELEASE_Q_ANIMAL, {.initObj = with(result)}});
  return {.screenName = GameApp::QMAP_SCREEN,
          .initObj = Value::map(
              {{"quest", Context::userModel().getQuestByLevelNo(levelNo)}, {"pendingEvents", pending}})};
}

}  // namespace game
