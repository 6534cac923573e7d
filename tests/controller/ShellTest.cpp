#include <fstream>

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "controller/GameData.h"
#include "controller/SetupMap.h"
#include "controller/SoundsMap.h"
#include "core/events/ServiceErrorEvent.h"
#include "core/events/SoundEvent.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/PopUpManager.h"
#include "core/managers/ScreensManager.h"
#include "core/managers/SoundsManager.h"
#include "core/managers/StorageManager.h"
#include "events/OpenAlertEvent.h"
#include "events/Openings.h"
#include "events/UserEvent.h"
#include "model/LevelsModel.h"
#include "model/UserModel.h"
#include "platform/base/Json.h"
#include "tests/support/PlayerWorld.h"
#include "tests/support/StartWorld.h"
#include "util/PendingEvents.h"
#include "view/game/systems/PredictionSystem.h"
#include "view/lessons/TutorialPanel.h"
#include "view/map/Map3.h"

using namespace game;
using namespace platform;

namespace {

class ShellTest : public PlayerWorld {};

TEST_F(ShellTest, KnowsGuestsByTheirNames) {
  EXPECT_FALSE(Context::isRegisteredGuest());
  for (auto [name, isGuest] : {std::pair{"GUEST_12", true}, {"guest", false}, {"Finch", false}}) {
    Context::storageManager().userData().set("userData", Value::map({{"username", name}}));
    EXPECT_EQ(Context::isRegisteredGuest(), isGuest) << name;
  }
  Context::guestFlag = true;
  EXPECT_TRUE(Context::isRegisteredGuest());
}

TEST_F(ShellTest, PlaysTheMusicOfThePlace) {
  SoundsMap& music = Context::soundsMap();
  auto heard = [] {
    std::string all;
    for (const auto& track : {SoundsMap::MENU_MUSIC, SoundsMap::GAME_MUSIC, SoundsMap::QUEST_MUSIC})
      if (Context::soundsManager().isPlaying(track)) all += track;
    return all;
  };
  music.loadSounds();
  seconds(1);
  EXPECT_EQ(heard(), "menuMusic");
  for (bool on : {false, true}) {
    root().send(core::SoundEvent::TOGGLE_SOUNDS);
    EXPECT_EQ(music.soundsActive(), on) << "also while they load";
  }
  Context::userModel().currentQuest = std::make_shared<QuestVO>();
  music.updateMusic();
  EXPECT_EQ(heard(), "questMusic");
  root().send(GameEvent::START_GAME);
  EXPECT_EQ(heard(), "gameMusic");
  root().send(GameEvent::END_GAME);
  EXPECT_EQ(heard(), "questMusic");

  root().send(core::SoundEvent::TOGGLE_MUSIC);
  EXPECT_FALSE(music.musicActive());
  EXPECT_TRUE(music.soundsActive());
  EXPECT_FALSE(Context::storageManager().userData()["music"].boolean(true)) << "remembered";
  root().send(GameEvent::START_GAME);
  EXPECT_EQ(heard(), "") << "muted tracks don't start";
  root().send(GameEvent::END_GAME);
  root().send(core::SoundEvent::TOGGLE_MUSIC);
  EXPECT_EQ(heard(), "questMusic");
  for (bool on : {false, true}) {
    Context::storageManager().userData().set("music", on);
    root().send(UserEvent::USER_LOADED);
    EXPECT_EQ(Context::soundsManager().isMute(SoundsMap::QUEST_MUSIC), !on) << "as another player has it";
  }
}

TEST_F(ShellTest, EachLevelOfTheMapHasAHouse) {
  int next = 1;
  for (auto [key, house] : Map3::ZONE_TO_PH) {
    EXPECT_EQ(Map3::ZONES.at(key).min, next);
    EXPECT_GT(house, 0);
    next = Map3::ZONES.at(key).max + 1;
  }
  EXPECT_EQ(next, 5001);
}

TEST_F(ShellTest, HandsTheGameDataOver) {
  auto file = FileBytes::map("assets/mobileData.bin");
  auto data = GameData::read(*file);
  ASSERT_TRUE(data);
  auto text = FileBytes::map("assets/mobileData.json");
  SetupMap::OPTIMIZE_LOADING_TIME = false;
  EXPECT_EQ(*GameData::read(*text), *data) << "both forms say the same";
  EXPECT_FALSE(GameData::read(*file)) << "is no text";
  EXPECT_FALSE(GameData::read(FileBytes(Bytes{'{', '}'}))) << "lacks its tables";

  int moves = Context::levelsModel().getLevel(1)->moves;
  Value config = (*data)["CONFIG"];
  config.set("MOVES_MODIFIER", 2);
  data->set("REQUIRED_MOVES", Value());
  data->set("STOP_RIG_AFTER_MATCHES", "7 or so");
  data->set("RIG_IB_LEVELS", Value());
  data->set("CHANGE_IB_LEVELS_FOR_EASY_RIG", true);
  GameData::handOver(*data);
  EXPECT_EQ(Context::levelsModel().getLevel(1)->moves, moves + 2);
  EXPECT_FALSE(SetupMap::ACTIVE_RIG_SYSTEM);
  EXPECT_EQ(PredictionSystem::stopRigAfterMatches, 7);
  EXPECT_FALSE(PredictionSystem::CHANGE_IB_LEVELS_FOR_EASY_RIG) << "without its levels";
}

class RoutingTest : public StartWorld {
 protected:
  static OpenAlertEvent alert(const char* error) { return {.initObj = Value::map({{"error", error}})}; }
};

TEST_F(RoutingTest, TheMapTellsOneThingAfterTheOther) {
  start();
  waitFor([this] { return root().find("startGameButton") != nullptr; });
  auto pending = std::make_shared<PendingEvents>();
  for (const char* error : {"alert_serverError_service", "alert_serverError_assets"})
    pending->events.push_back({OpenAlertEvent::SERVER_ERROR_ALERT, alert(error)});
  Context::root().send(
      core::ScreenEvent::CHANGE_SCREEN,
      {.screenName = GameApp::MAP_SCREEN, .initObj = Value::map({{"pendingEvents", pending}})});
  EXPECT_EQ(Context::screensManager().currentScreenName(), GameApp::START_SCREEN)
      << "until the clouds are closed";
  waitFor(GameApp::MAP_SCREEN);
  for (int i = 0; i < 2; ++i) {
    seconds(1.2);
    EXPECT_EQ(Context::popUpManager().panelsNo(), 1);
    press("okButton");
  }
  press("level1");
  waitFor([this] { return root().find("playButton") != nullptr; });

  Context::root().send(core::ScreenEvent::CHANGE_SCREEN, {.screenName = GameApp::START_SCREEN});
  waitFor([this] { return root().find("startGameButton") != nullptr; });  // its pictures had gone
}

TEST_F(RoutingTest, SaysThatTheServerIsAway) {
  mayLog("there is no screen called nowhere");
  start();
  waitFor([this] { return root().find("startGameButton") != nullptr; });
  auto& panels = Context::popUpManager();
  root().send(core::ServiceErrorEvent::SERVICE_CALL_ERROR);
  EXPECT_EQ(panels.panelsNo(), 0);
  root().send(core::ServiceErrorEvent::SERVICE_CALL_RETRY_FAILURE);
  EXPECT_EQ(panels.panelsNo(), 1);
  root().send(core::ScreenEvent::CHANGE_SCREEN, {.screenName = "nowhere"});
  seconds(1);
  EXPECT_EQ(Context::screensManager().currentScreenName(), GameApp::START_SCREEN);
  auto lesson = panels.createPanel<TutorialPanel>({.initObj = with(TutorialVO())});
  seconds(1);
  press("okButton");
  seconds(1);
  EXPECT_EQ(panels.panelsNo(), 1) << "a lesson that comes later lies below";
  panels.closePanel(*lesson);
  EXPECT_FALSE(window.closed());

  OpenAlertEvent fatal = alert("alert_serverError_gameData");
  fatal.initObj.set("type", "fatalError");
  root().send(OpenAlertEvent::SERVER_ERROR_ALERT, fatal);
  seconds(1);
  press("okButton");
  EXPECT_TRUE(window.closed());
}

}  // namespace
