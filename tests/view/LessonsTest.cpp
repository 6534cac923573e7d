#include <fstream>
#include <set>
#include <sstream>

#include "controller/GameApp.h"
#include "core/events/ScreenEvent.h"
#include "core/managers/LayoutManager.h"
#include "core/managers/PopUpManager.h"
#include "core/utils/AlignUtil.h"
#include "events/OpenAlertEvent.h"
#include "events/OpenPanelEvent.h"
#include "events/Openings.h"
#include "events/TutorialEvent.h"
#include "events/UserEvent.h"
#include "model/GameModel.h"
#include "model/HelpersModel.h"
#include "model/LevelsModel.h"
#include "model/TutorialsModel.h"
#include "model/UserModel.h"
#include "platform/base/Json.h"
#include "tests/support/GameWorld.h"
#include "tests/support/LevelPlayer.h"
#include "tests/support/StartWorld.h"
#include "view/game/elements/Gem.h"
#include "view/game/systems/BoardUtils.h"
#include "view/lessons/TutorialPanel.h"
#include "view/level/LevelStartPanel.h"

using namespace game;
using namespace platform;

namespace {

constexpr const char* LEVEL_TRIGGERS[] = {"gameStarted", "stableBoard", "itemPlaced", "dragonFinished",
                                          "levelStartPanel"};

// The pack's lessons on the real screens: each shows something that is there, and what it asks for ends it.
class Lessons : public StartWorld, public testing::WithParamInterface<bool> {
 protected:
  Lessons() : StartWorld(GetParam()) {}

  void SetUp() override {
    start();
    seconds(3);
    leave();
  }

  static TutorialPanel* lesson() {
    return Context::tutorialsModel().isTutorialDisplayed() ? Context::popUpManager().getPanel<TutorialPanel>()
                                                           : nullptr;
  }
  static void show(const std::string& screen, int level = 0) {
    Context::dispatcher()->send(core::ScreenEvent::CHANGE_SCREEN,
                                {.screenName = screen, .initObj = Value::map({{"level", level}})});
  }
  // Back to the map, with nothing open on it.
  void leave() {
    if (Context::gameModel().started())
      Context::gameModel().endGame(GameModel::END_EXIT);
    else
      show(GameApp::MAP_SCREEN);
    waitFor(GameApp::MAP_SCREEN, 30);
    do {
      Context::popUpManager().closeAllPanels();
      seconds(2);  // what the map has to tell comes one by one
    } while (Context::popUpManager().panelsNo() > 0);
    EXPECT_FALSE(Context::tutorialsModel().isTutorialDisplayed()) << "a lesson outlives its panel";
  }

  void follow(const TutorialPanel& panel) {
    const Value& step = panel.initObj;
    std::string id = step["id"].text();
    SCOPED_TRACE(id);
    _seen.insert(id);
    const Node* skipButton = panel.find("skipButton");
    if (skipButton && _skips) return press(centre(*skipButton));
    Rect stageBox{0, 0, stage().stageWidth, stage().stageHeight};
    Rect bubble = TutorialsModel::getBubblesBoundingBox(step["touchBubbles"]);
    Rect text = node("tutorialBox").bounds(&stage());
    Rect skip = skipButton ? skipButton->bounds(&stage()) : Rect();
    EXPECT_TRUE(stageBox.contains({text.x, text.y}) && stageBox.contains({text.right(), text.bottom()}));
    EXPECT_FALSE(meet(node("txtTutorial").bounds(&stage()), skip)) << "covers the words";
    if (step["bubbles"].size() > 0) {
      EXPECT_FALSE(bubble.empty()) << "points at nothing";
      EXPECT_TRUE(stageBox.contains({bubble.x + bubble.width / 2, bubble.y + bubble.height / 2}));
    }
    bool isPress = step["type"].text() == TutorialVO::MUTANT_CLICK_TUTORIAL && !step["boardBubble"];
    if (isPress || step["type"].text() == TutorialVO::FORCED_CLICK_TUTORIAL) {
      EXPECT_FALSE(meet(text, bubble) || meet(skip, bubble)) << "hides what is to be pressed";
      if (step["arrow"]["swipe"]) watchFinger(bubble);
      obey(bubble, bool(step["boardBubble"]));
    } else {
      press({text.x + text.width / 2, text.y + text.height / 2});
    }
    waitFor([&] { return !Context::tutorialsModel().isTutorialDisplayed(id); }, 5);
  }
  static bool meet(const Rect& a, const Rect& b) {
    return a.x < b.right() && b.x < a.right() && a.y < b.bottom() && b.y < a.bottom();
  }
  void followNext() {
    waitFor([] { return lesson(); }, 30);
    seconds(2.5);  // what slides in has arrived, and the lesson stands
    follow(*lesson());
  }
  // It goes from one of the two pieces to the other.
  void watchFinger(const Rect& pieces) {
    const Node& finger = node("swipeHand");
    Hull way;
    for (int i = 0; i < 120; ++i, frames(1)) way.add({finger.x, finger.y});
    Rect seen = way.rect();
    EXPECT_TRUE(pieces.contains({seen.x, seen.y}) && pieces.contains({seen.right(), seen.bottom()}));
    EXPECT_NEAR(std::max(seen.width, seen.height), std::max(pieces.width, pieces.height) / 2, 1);
  }
  void obey(const Rect& bubble, bool isOnBoard) {
    Point slot = Gem::GEM_SLOT_SIZE * Context::gameModel().boardScale;
    Point first{bubble.x + slot.x / 2, bubble.y + slot.y / 2};
    Point last{bubble.right() - slot.x / 2, bubble.bottom() - slot.y / 2};
    bool isPair = isOnBoard && std::lround(bubble.width / slot.x + bubble.height / slot.y) == 3;
    if (!isPair) return press({bubble.x + bubble.width / 2, bubble.y + bubble.height / 2});
    last = first + (last - first) * 2.5;  // a quick finger is far beyond when it is heard of again
    drag(first, last, 1);
    end(last);
  }

  // Until no more come and the board stands; animals take their time to throw.
  void followAll() {
    for (int quiet = 0; quiet < 150; ++quiet) {
      frames(1);
      if (lesson()) {
        if (Context::isMobile()) turn();
        followNext();
        quiet = 0;
      } else if (BoardUtils::instance && BoardUtils::instance->getBoard().engineRunning()) {
        quiet = 0;
      }
    }
  }

  void turn() {
    _isTurned = !_isTurned;
    window.resize(_isTurned ? Point{1600, 900} : Point{900, 1950});
  }

  void learn(int level) {
    SCOPED_TRACE("level " + std::to_string(level));
    auto usual = costs();
    Context::dispatcher()->send(OpenPanelEvent::LEVEL_START_PANEL,
                                {.initObj = with(LevelStart{level}), .centerOnScreen = !Context::isMobile()});
    followAll();
    if (auto panel = Context::popUpManager().getPanel<LevelStartPanel>())
      press(centre(*panel->find("playButton")));
    waitFor([] { return Context::gameModel().playing; }, 30);
    followAll();
    for (int turn = 0; turn < 8 && Context::gameModel().playing && (turn == 0 || !hasTaught(level)); ++turn) {
      const Board& board = BoardUtils::instance->getBoard();
      auto isPlain = [&](Slot slot) { return !board.gemsMatrix.get(slot.row, slot.column)->isExplosive(); };
      auto swaps = LevelPlayer::swaps(board);
      std::erase_if(swaps, [&](const auto& swap) { return !isPlain(swap[0]) || !isPlain(swap[1]); });
      auto swap = swaps.at(0);
      drag(middle(board, swap[0]), middle(board, swap[1]), 2);
      end(middle(board, swap[1]));
      followAll();
    }
    expectGoals();
    EXPECT_EQ(costs(), usual) << "a lesson's booster stays free";
    Context::userModel().user()->levelStars[level - 1] = 1;
    leave();
  }
  static Point middle(const Board& board, Slot slot) {
    return board.toStage(
        {(slot.column + 0.5) * Gem::GEM_SLOT_SIZE.x, (slot.row + 0.5) * Gem::GEM_SLOT_SIZE.y});
  }

  // An animal may need some matches before it throws.
  static bool hasTaught(int level) {
    Value rows = table();
    return std::ranges::all_of(rows.items(), [level](const Value& row) {
      const Value& trigger = row["trigger"];
      return !isOfLevel(row) || trigger[1].whole() != level ||
             Context::tutorialsModel().checkThatTutorialViewed(trigger[0].text(), trigger[1]);
    });
  }

  static bool isOfLevel(const Value& row) {
    const Value& trigger = row["trigger"];
    return trigger[1].isNumber() &&
           std::ranges::find(LEVEL_TRIGGERS, trigger[0].text()) != std::end(LEVEL_TRIGGERS);
  }
  static std::vector<int> costs() {
    std::vector<int> costs;
    for (const auto& helper : Context::helpersModel().helpers()) costs.push_back(helper->cost);
    return costs;
  }
  static Value table() {
    std::ifstream file(GetParam() ? "assets/mobileData.json" : "assets/webData.json");
    std::stringstream text;
    text << file.rdbuf();
    return (*parseJson(text.str()))["TUTORIALS"];
  }

  // None may leave the strip at the top on its other page.
  void expectGoals() {
    if (!Context::isMobile() || !Context::gameModel().playing) return;
    seconds(0.6);
    EXPECT_GT(centre(node("tasksBar")).x, 0);
  }

  bool _skips = false;  // whatever can be skipped
  std::set<std::string> _seen;

 private:
  bool _isTurned = false;
};

}  // namespace

TEST_P(Lessons, EachCanBeFollowed) {
  std::set<int> levels;
  Value rows = table();
  for (const Value& row : rows.items())
    if (isOfLevel(row)) levels.insert(row["trigger"][1].whole());
  for (int level : levels) learn(level);

  for (const Value& row : rows.items()) {
    if (!isOfLevel(row)) continue;
    EXPECT_TRUE(
        Context::tutorialsModel().checkThatTutorialViewed(row["trigger"][0].text(), row["trigger"][1]))
        << row["id"].text() << " never came";
    bool givesBoosters = row.has("helper") || row["trigger"][0] == "levelStartPanel";
    EXPECT_FALSE(givesBoosters && TutorialsModel::teaches(row["trigger"][1].whole()))
        << row["id"].text() << " comes again when the level is won";
  }
}

TEST_P(Lessons, WhoSkipsOneHearsNoMoreOfItsBooster) {
  _skips = true;
  for (int level : {1, 2, 13, 14, 16, 20, 24, 33, 44}) learn(level);
  EXPECT_FALSE(_seen.contains("level1_2_vertical") || _seen.contains("level2_3_match3"))
      << "no line for sure";
  Value rows = table();
  for (const Value& row : rows.items())
    EXPECT_FALSE(row.has("helper") && _seen.contains(row["id"].text())) << row["id"].text();
}

TEST_P(Lessons, WhoHasWonAllLevelsIsLedOn) {
  for (const auto& [number, level] : Context::levelsModel().levels())
    Context::userModel().user()->levelStars[number - 1] = 1;
  show(GameApp::MAP_SCREEN);
  followNext();
  EXPECT_TRUE(_seen.contains("egl_button_show"));
  leave();
}

TEST_P(Lessons, TheMapShowsTheNextLevel) {
  Context::userModel().user()->levelStars = {{0, 1}, {1, 1}};
  if (Context::isMobile()) window.resize({900, 1950});
  leave();
  TutorialsModel::tell(TutorialEvent::TUTORIAL_TRIGGER_RETURN_TO_MAP, 3);
  followNext();
  EXPECT_TRUE(root().find("playButton"));
  leave();
}

TEST_P(Lessons, WhatAPanelCoversIsTaughtLater) {
  show(GameApp::GAME_SCREEN, 44);
  waitFor([] { return Context::gameModel().playing; }, 30);
  seconds(1);
  Context::dispatcher()->send(OpenAlertEvent::EXIT_GAME_ALERT);
  for (bool isCovered : {true, false}) {
    seconds(1);
    TutorialsModel::tell(TutorialEvent::TUTORIAL_TRIGGER_STABLE_BOARD, 44);
    EXPECT_EQ(lesson() == nullptr, isCovered);
    Context::popUpManager().closeAllPanels();
  }
}

TEST_P(Lessons, NoneComesInTheFinale) {
  show(GameApp::GAME_SCREEN, 1);
  waitFor([] { return lesson(); }, 30);
  meetGoals();
  followNext();  // its move wins, and more lessons would wait
  waitFor([] { return lesson() || !Context::gameModel().started(); }, 60);
  EXPECT_FALSE(lesson());
}

INSTANTIATE_TEST_SUITE_P(, Lessons, testing::Values(true, false),
                         [](const auto& info) { return info.param ? "OnAPhone" : "OnThePage"; });

struct PhoneLessons : Lessons {};

TEST_P(PhoneLessons, ABoosterWhoseLessonIsSkippedIsSeenToWait) {
  show(GameApp::GAME_SCREEN, 24);
  followNext();  // he takes the mallet
  _skips = true;
  followNext();
  seconds(1);
  EXPECT_TRUE(Context::popUpManager().getPanel<TutorialPanel>()) << "the dark round the board";
}

TEST_P(PhoneLessons, WhoSignsInSeesTheDuelsButton) {
  show(GameApp::MAP_SCREEN);
  waitFor(GameApp::MAP_SCREEN);
  seconds(2);
  Context::userModel().setToken("token");
  root().send(UserEvent::USER_LOADED);  // it slides in from now on, and the lesson about it is due
  mayLog("the server answered 404");    // it knows no opponents
  followNext();
  EXPECT_TRUE(_seen.contains("showMap_1"));
}

INSTANTIATE_TEST_SUITE_P(, PhoneLessons, testing::Values(true));

using LessonPlaces = GameWorld;

TEST_F(LessonPlaces, MayCountFromTheFarEdges) {
  core::LayoutManager::DEFAULT_LAYOUT_SIZE = {1024, 768};
  TutorialVO lesson;
  lesson.stickToOppositeEdge = Value::list({true, false});
  for (auto [stage, x] : {std::pair{Point{1366, 768}, 1242}, {Point{768, 1366}, 900}}) {
    window.resize(stage);
    core::AlignUtil::STAGE_WIDTH = int(stage.x), core::AlignUtil::STAGE_HEIGHT = int(stage.y);
    lesson.bubbles = Value::list({Value::map({{"x", 900}, {"y", 90}, {"width", 50}, {"height", 40}})});
    Context::tutorialsModel().offsetBubble(lesson);
    EXPECT_EQ(lesson.bubbles[0]["x"], x);
    EXPECT_EQ(lesson.bubbles[0]["y"], 90);
  }
}
