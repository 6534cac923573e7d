#include "controller/Context.h"
#include "controller/GameApp.h"
#include "controller/GameData.h"
#include "controller/PendingDelivery.h"
#include "controller/SetupMap.h"
#include "core/managers/LayoutManager.h"
#include "core/managers/PopUpManager.h"
#include "core/managers/ScreensManager.h"
#include "core/utils/AlignUtil.h"
#include "events/OpenAlertEvent.h"
#include "events/OpenPanelEvent.h"
#include "events/Openings.h"
#include "model/DailyBonusModel.h"
#include "model/FriendsModel.h"
#include "model/GameModel.h"
#include "model/HelpersModel.h"
#include "model/LevelsModel.h"
#include "model/LivesModel.h"
#include "model/UserModel.h"
#include "platform/assets/FileBytes.h"
#include "platform/display/Box.h"
#include "tests/support/Heard.h"
#include "tests/support/PlayerWorld.h"
#include "view/map/Map3.h"
#include "view/map/MapAnimation2.h"
#include "view/map/MapControls.h"
#include "view/map/MapLevel.h"
#include "view/map/MapScreen.h"

using namespace core;
using namespace platform;

namespace game {
namespace {

struct Place {
  int column = 2, slice = 1;
  bool closes = true;  // its row
  int empty = 0;       // rows after it, with these slices
  const char* emptySlices = "";
};

Value level(int number, const Place& place = {}) {
  Value settings = Value::map({{"mapPos", place.column},
                               {"mapSlice", place.slice},
                               {"mapNextRow", place.closes},
                               {"emptyRowNext", place.empty},
                               {"emptyRowSliceNum", place.emptySlices}});
  return Value::list({number, "tasks", Value::list({20, 60}), settings, "o"});
}

// Holds what the map screen holds.
struct MapView : Screen {
  std::shared_ptr<PendingDelivery> delivery = make<PendingDelivery>(*this);
  std::shared_ptr<Map3> map = make<Map3>(*delivery);
  std::shared_ptr<TouchSheet> sheet = make<TouchSheet>(map, AlignUtil::stageRect());

  void made() override {
    Screen::made();
    add(sheet);
    sheet->lockZoom(true);
    map->mapSheet(*sheet);
  }
};

class MapTest : public PlayerWorld {
 protected:
  explicit MapTest(bool isMobile = true) : PlayerWorld(isMobile) {
    mayLog("there is no texture");  // only the map's own are loaded
    auto file = FileBytes::map("." + SetupMap::dataFile());
    GameData::handOver(*GameData::read(*file));
  }
  // In place of the default pack's; `last`: the last one that is released, 0 = all.
  void load(const Value& rows, int last = 0) {
    Context::registerConfig(Value::map({{"LEVELS_BATCHING", Value::map({{"maxLevel", last}})}}));
    Context::levelsModel().loadLevels(rows);
    Context::levelsModel().loadQuests({});
  }
  void pass(int levels) {
    for (int i = 0; i < levels; ++i) Context::userModel().user()->levelStars[i] = 1;
  }
  void open(std::shared_ptr<PendingEvents> pending = nullptr) {
    auto view = make<MapView>();
    Context::screensManager().registerScreen("map", view);
    Context::screensManager().push("map");
    map = view->map.get(), sheet = view->sheet.get();
    map->changeMap(std::move(pending));
    for (int i = 0; i < 600 && !root().find("levels"); ++i) frames(1);
  }
  std::string levels() {  // that can be seen
    std::string text;
    for (const auto& [number, vo] : Context::levelsModel().levels()) {
      const Node* button = root().find("level" + std::to_string(number));
      if (button && button->parent()->visible()) text += (text.empty() ? "" : " ") + std::to_string(number);
    }
    return text;
  }

  TouchSheet* sheet = nullptr;
  Map3* map = nullptr;
};

using Slices = std::vector<int>;

TEST_F(MapTest, PlacesLevelsInRowsAndEndsWithTheLastReleasedOne) {
  Value rows = Value::list(
      {level(1, {.column = 0, .slice = 16, .closes = false}), level(2, {.column = 4, .slice = 16}),
       level(3, {.column = 1, .empty = 3, .emptySlices = "12,999"}), level(4, {.slice = 57}), level(5)});
  load(rows, 4);
  MapLayout layout(Context::levelsModel(), 0);
  EXPECT_EQ(layout.slices, (Slices{16, 1, 12, 999, 999, 57, 58, 59, 61}));
  std::string atlases;
  for (const auto& atlas : layout.atlases()) atlases += atlas.name + " ";
  EXPECT_EQ(atlases, "ms0 ms1 ms5 ms6 ") << "a slice that is no land has none";
  EXPECT_EQ(layout.placeOf(1), (Point{284, 1250}));
  EXPECT_EQ(layout.placeOf(2), (Point{803, 1250}));
  EXPECT_EQ(layout.placeOf(3), (Point{405, 1100}));
  EXPECT_EQ(layout.gateOf(QuestVO(Value::map({{"afterLevel", 3}}))), (Point{516, 800}));
  EXPECT_FALSE(layout.levels.contains(5));

  for (const Slices& end : {Slices{57, 58, 59, 61}, {79, 81, 82, 83}, {266, 266, 266, 266}, {299, 301, 301, 301}}) {
    load(Value::list({level(1, {.slice = end[0]})}), 1);
    EXPECT_EQ(MapLayout(Context::levelsModel(), 0).slices, end);
  }
}

TEST_F(MapTest, ShowsTheWayToTheNextLevelAndLeadsIntoIt) {
  pass(10);
  open();
  EXPECT_EQ(levels(), "1 2 3 4 5 6 7 8 9 10 11 12") << "12 stands beside 11";
  EXPECT_EQ(static_cast<Container&>(*map->child(1)).count(), 2) << "lights, for both";
  auto panel = Heard<OpenPanelEvent>::on(OpenPanelEvent::LEVEL_START_PANEL);
  auto alert = Heard<OpenAlertEvent>::on(OpenAlertEvent::NO_LIVES_ALERT);
  press("level12");
  EXPECT_EQ(panel->times, 0) << "its turn comes later";
  press("level11");
  EXPECT_EQ(argsOf<LevelStart>(panel->last.initObj).levelNum, 11);
  Context::popUpManager().closeAllPanels();
  seconds(1);
  Context::livesModel().loadLives(Value::map({{"lives", 0.9}}));
  press("level11");
  EXPECT_EQ(panel->times, 1);
  EXPECT_EQ(alert->times, 1);
}

TEST_F(MapTest, FriendsAtOneLevelFanOutUnderTheFinger) {
  MapLevel::MAX_LEVEL_FRIENDS = 3;
  Value friends = Value::list();
  for (const char* id : {"a", "b", "c", "d"})
    friends.push(
        Value::map({{"userId", id}, {"levelNums", Value::list({4})}, {"highScores", Value::list({10})}}));
  Context::friendsModel().loadGameFriends(friends);
  Context::userModel().setToken("stand-in");
  pass(4);
  open();
  auto& photos = static_cast<Container&>(*static_cast<Container&>(*node("level4").parent()).child(0));
  ASSERT_EQ(photos.count(), 3);
  static_cast<Container&>(*photos.child(2)).add(make<Box>(72, 72, 0));  // in place of its picture
  auto places = [&] {
    Point first{photos.child(2)->x, photos.child(2)->y};
    return std::pair{Point{photos.child(1)->x, photos.child(1)->y} - first,
                     Point{photos.child(0)->x, photos.child(0)->y} - first};
  };
  auto resting = places();
  EXPECT_EQ(resting, (std::pair{Point{3, 0}, Point{6, 0}})) << "each looks out from behind the other";
  Point finger = centre(*photos.child(2));
  begin(finger);
  seconds(0.6);
  double shift = LayoutManager::ask("MapFriend.shift").number();
  EXPECT_EQ(places(), (std::pair{Point{0, -shift}, Point{shift, 0}}));
  end(finger);
  seconds(0.6);
  EXPECT_EQ(places(), resting);
}

TEST_F(MapTest, AGateOpensWhenThePlayerHasGonePastIt) {
  pass(45);
  open();
  EXPECT_TRUE(node("quest1").visible());
  EXPECT_FALSE(node("quest2").visible());
  auto screen = Heard<ScreenEvent>::on(ScreenEvent::CHANGE_SCREEN);
  press("quest1");
  EXPECT_EQ(screen->last.screenName, "qmapScreen");
  EXPECT_EQ(screen->last.initObj["quest"].object<QuestVO>()->id, "hedgehog");
}

TEST_F(MapTest, ThePlayersPhotoStandsAtTheNewLevelUntilHePlaysAnotherOne) {
  pass(10);
  open();
  auto placeAfter = [&](int played) {  // 0: he has played none, but the map is brought up to date
    if (played) Context::userModel().currentLevel = played, ++Context::gameModel().gameSessionsCounter;
    map->changeMap();
    seconds(1);
    return map->currentLevelPos();
  };
  pass(11);
  MapLayout layout(Context::levelsModel(), 0);
  for (auto [played, level] : {std::pair{11, 12}, {0, 12}, {3, 3}, {0, 3}, {11, 11}, {10001, 12}})
    EXPECT_EQ(placeAfter(played), layout.placeOf(level)) << played << " " << level;
}

struct PageMapTest : MapTest {
  PageMapTest() : MapTest(false) {}
};

TEST_F(PageMapTest, ALevelsTipGoesWhenTheWheelMovesTheMap) {
  pass(10);
  open();
  hover(centre(node("level5")));
  EXPECT_TRUE(root().find("txtLevelNo"));
  windowStage->wheel(-1);
  EXPECT_FALSE(root().find("txtLevelNo"));
}

struct Note : Panel {};

TEST_F(MapTest, AHouseIsBuiltWhenNothingElseIsOpen) {
  pass(7);
  auto pending = std::make_shared<PendingEvents>();
  pending->houses = {7};
  auto told = Heard<MapEvent>::on(MapEvent::BUILD_HOUSE_EVENT);
  auto note = Context::popUpManager().createPanel<Note>();
  open(pending);
  double stump = node("level7").height();
  seconds(2);
  EXPECT_EQ(told->times, 0);
  Context::popUpManager().removePanel(*note);
  seconds(1);
  EXPECT_EQ(told->times, 1);
  EXPECT_EQ(node("level7").height(), stump) << "it is being built";
  seconds(3);
  EXPECT_GT(node("level7").height(), stump);
}

TEST_F(MapTest, TheSecondZoneBeginsWithLevel200) {
  Value rows = Value::list();
  for (int number = 1; number <= 250; ++number)
    rows.push(number == 200 ? level(number, {.empty = 1, .emptySlices = "1"}) : level(number));
  load(rows);
  pass(249);
  open();
  EXPECT_EQ(map->lowLimit(), 200);
  EXPECT_EQ(map->highLimit(), 251);
  EXPECT_TRUE(levels().starts_with("200 201") && levels().ends_with("249 250")) << levels();

  sheet->moveToBottom();
  sheet->scroll({0, -100});
  seconds(3);
  EXPECT_TRUE(levels().starts_with("1 2") && levels().ends_with("199 200")) << levels();
  EXPECT_EQ(sheet->contentBounds().y, 0) << "where the player came from";
  EXPECT_TRUE(sheet->enabled());

  sheet->scroll({0, 100});
  seconds(3);
  EXPECT_EQ(map->lowLimit(), 200);
  EXPECT_NEAR(sheet->contentBounds().bottom(), 1024, 1);
  sheet->moveToTop();
  sheet->scroll({0, 100});
  seconds(3);
  EXPECT_EQ(map->lowLimit(), 200) << "there is no third one";
  EXPECT_TRUE(sheet->enabled());
}

TEST_F(MapTest, ButtonsComeBackWithTheNetwork) {
  auto controls = root().add(make<MapControls>());
  for (const char* token : {"stand-in", "", "stand-in"}) {
    Context::userModel().setToken(token);
    controls->updateButtons();
    seconds(0.5);
  }
  seconds(3);
  EXPECT_TRUE(node("tournamentButton").visible());
  EXPECT_EQ(node("tournamentButton").pivotX, 0) << "in its place";
}

TEST_F(MapTest, MidnightBringsAFreeSpin) {
  SetupMap::TOGGLE_DAILY_BONUS = true;
  Context::userModel().setFacebookId("7");
  Context::dailyBonusModel().loadDailyBonus(Value::map({{"freeSpin", false}}));
  root().add(make<MapControls>())->updateButtons();
  auto& button = dynamic_cast<Container&>(node("dailyBonusButton"));
  auto isTold = [&button] { return button.find("txtGifts")->parent()->visible(); };
  machine().clock.setEpoch(machine().clock.sinceEpoch() + 86'400'000);
  seconds(2);
  EXPECT_FALSE(isTold()) << "the device's clock is wrong";
  machine().clock.advance(86400);
  seconds(2);
  EXPECT_TRUE(isTold());
}

TEST_F(MapTest, APermanentBoosterIsOfferedUntilItIsOwned) {
  MapScreen::ENABLE_PERMANENT_HELPERS = true;
  auto controls = root().add(make<MapControls>());
  auto offer = Heard<OpenPanelEvent>::on(OpenPanelEvent::PERMANENT_HELPER_PANEL);
  auto& booster = dynamic_cast<Button&>(node("animalSupercharge"));
  booster.action();
  EXPECT_EQ(offer->times, 1);
  Context::helpersModel().addPermanentHelper("animalSupercharge");
  booster.action();
  EXPECT_EQ(offer->times, 1);
}

TEST_F(MapTest, AnimalsStayInTheirAreaAndRestWhenNobodySeesThem) {
  Value range = Value::list({20, 60}), none = Value::list();
  for (int speed : {40, 0}) {
    for (const Value& across : {range, none}) {
      auto record = std::make_shared<MapAnimationVO2>(Value::map({{"type", "mapDuckAnim"},
                                                                  {"x0", 10},
                                                                  {"x1", 110},
                                                                  {"y0", 5},
                                                                  {"y1", 15},
                                                                  {"speed", speed},
                                                                  {"deltaX", across},
                                                                  {"deltaY", range}}));
      auto duck = root().add(make<MapAnimation2>(record, Point{100, 200}));
      Point first = duck->place();
      bool moved = false;
      for (int i = 0; i < 600; ++i) {
        frames(3);
        Point at = duck->place();
        moved |= at.x != first.x;
        ASSERT_TRUE(110 <= at.x && at.x <= 210 && 205 <= at.y && at.y <= 215) << at.x << " " << at.y;
      }
      EXPECT_EQ(moved, speed > 0 && across.size());
      duck->disabled();
      Point rest = duck->place();
      seconds(5);
      EXPECT_EQ(duck->place(), rest);
      duck->dispose();
    }
  }
}

}  // namespace
}  // namespace game
