#include "view/level/GameScreen.h"

#include "controller/CallsMap.h"
#include "controller/GameApp.h"
#include "core/events/ScreenEvent.h"
#include "core/managers/PopUpManager.h"
#include "core/managers/ScreensManager.h"
#include "core/utils/AlignUtil.h"
#include "events/HelperEvent.h"
#include "events/OpenPanelEvent.h"
#include "events/Openings.h"
#include "events/ScoreEvent.h"
#include "model/FriendsModel.h"
#include "model/GameModel.h"
#include "model/HelpersModel.h"
#include "model/LevelsModel.h"
#include "model/UserModel.h"
#include "tests/support/Heard.h"
#include "tests/support/LevelOnScreen.h"
#include "view/boosters/BoostersSelector.h"
#include "view/boosters/PurchasePanel.h"
#include "view/game/Board.h"
#include "view/game/elements/Gem.h"
#include "view/game/systems/BoardUtils.h"
#include "view/game/systems/DropSystem.h"
#include "view/game/systems/EndingSystem.h"
#include "view/game/systems/InputSystem.h"
#include "view/level/GameUserAvatar.h"
#include "view/level/LevelEndPanel.h"
#include "view/level/LevelStartPanel.h"
#include "view/level/OutOfMovesAlert.h"

using namespace game;
using namespace platform;

namespace {

class LevelOnPage : public LevelOnScreen {
 protected:
  LevelOnPage() : LevelOnScreen(false) {}
  void chooseLevel() {
    Context::dispatcher()->send(OpenPanelEvent::LEVEL_START_PANEL,
                                {.initObj = Value::map({{"levelNum", 21}}), .centerOnScreen = true});
  }
};

const std::string& armed() { return InputSystem::instance->armed(); }

}  // namespace

TEST_F(LevelOnPage, LevelsFollowEachOther) {
  for (int round = 0; round < 2; ++round) {
    chooseLevel();
    pressIn(panel<LevelStartPanel>(), "playButton");
    waitFor([] { return Context::gameModel().playing; }, 30);
    EXPECT_FALSE(node("txtVersion").visible()) << "the last level's menu is open";
    press("settingsButton");
    Context::gameModel().endGame(round ? GameModel::END_MOVESOUT : GameModel::END_SUCCESS);
    auto& result = panel<LevelEndPanel>();
    pressIn(result, round ? "tryAgainButton" : "continueButton");
  }
  panel<LevelStartPanel>();
}

TEST_F(LevelOnPage, AFriendsTipGoesWithHisCrown) {
  Context::friendsModel().loadGameFriends(Value::list({Value::map({{"userId", "a"},
                                                                   {"username", "Ann"},
                                                                   {"levelNums", Value::list({21})},
                                                                   {"highScores", Value::list({100})}})}));
  open(21);
  Point crown = centre(*root().add(make<GameUserAvatar>()));
  hover(crown);
  EXPECT_EQ(static_cast<TextField&>(node("txtUsername")).text(), "Ann");
  while (Context::gameModel().score() < 100) Context::dispatcher()->send(ScoreEvent::SCORE_MATCH_3);
  hover(crown + Point{1, 0});
  EXPECT_FALSE(root().find("txtUsername")) << "the points are the player's now";
}

TEST_F(LevelOnPage, ALevelMayBeLeftWhileItStarts) {
  Context::dispatcher()->send(core::ScreenEvent::CHANGE_SCREEN,
                              {.screenName = GameApp::GAME_SCREEN, .initObj = Value::map({{"level", 5}})});
  waitFor([] { return Context::gameModel().started(); }, 20);
  seconds(1);
  Context::gameModel().endGame(GameModel::END_EXIT);
  seconds(8);
  EXPECT_FALSE(Context::gameModel().playing);
}

TEST_F(LevelOnScreen, BoostersFlyOntoTheBoard) {
  HelpersModel& helpers = Context::helpersModel();
  for (const auto& helper : helpers.helpers()) helpers.addLocalHelper(helper->name, 1);
  Value settings = Value::map({{"colors", 5}, {"moves", 30}});
  const char* pieces = "3 5 3 5,5 3 5 3,3 3 5 3,5 5 3 5";  // which lack the special pieces' colours
  Context::levelsModel().loadLevels(
      Value::list({Value::list({16, "tasks", Value::list({20, 60}), settings, pieces})}));
  open(16, {"movesBonus", "stripes", "wraps", "unknown"});
  GameModel& model = Context::gameModel();
  EXPECT_EQ(model.extraMoves, 3);
  std::string boosted;
  for (const auto& gem : model.boostedGems) boosted += gem->type() + std::to_string(gem->color) + " ";
  EXPECT_EQ(boosted, "columnBomb1 rowBomb4 wrappedBomb2 ");
  EXPECT_EQ(helpers.getAmount("stripes"), 0);
}

TEST_F(LevelOnScreen, ABoosterIsUsedByATapAndExplainedByALongerTouch) {
  HelpersModel& helpers = Context::helpersModel();
  helpers.addLocalHelper(HelpersModel::SMASH, 1);
  open(28);
  auto offers = Heard<OpenPanelEvent>::on(OpenPanelEvent::PURCHASE_PANEL);
  press("bars/topBoostersButton");
  seconds(1);
  begin(centre(node("bars/topTasksButton")));
  seconds(0.6);
  EXPECT_TRUE(root().find("switch_to_tasks")) << "from one tab to the other";
  end(centre(node("bars/topTasksButton")));
  Point mallet = centre(node("smash"));
  begin(mallet);
  seconds(0.6);
  end(mallet);
  EXPECT_EQ(armed(), "") << "the player only wanted to know";
  seconds(1);
  begin(centre(node("switch")));
  seconds(0.6);
  EXPECT_TRUE(root().find("helperToolTip")) << "the next one explains itself, too";
  auto layer = [this](const char* name) {
    const Node* part = &node(name);
    while (part->parent() != Context::screensManager().currentScreen()) part = part->parent();
    return part->parent()->indexOf(*part);
  };
  EXPECT_GT(layer("helperToolTip"), layer("animal1")) << "they meet in a nearly square window";
  end(centre(node("switch")));
  press("detonateAnimals");
  EXPECT_EQ(offers->times, 0) << "it opens at a later level";
  press("smash");
  EXPECT_EQ(armed(), "smash");
  helpers.makeZeroCost("switch");
  press("switch");
  EXPECT_EQ(armed(), "smash") << "it waits for its target, and all else is dark";
  auto putAway = [this](const char* helper) {
    InputSystem::instance->arm({});
    Context::dispatcher()->send(HelperEvent::HELPER_USED, {.helper = helper});
    frames(1);
  };
  putAway("smash");
  press("switch");
  EXPECT_EQ(armed(), "switch") << "for nothing";
  putAway("switch");
  press("dragon");
  EXPECT_EQ(offers->times, 1) << "there is none";
}

TEST_F(LevelOnScreen, EveryPieceCanBeTouchedInEveryWindow) {
  open(28);
  for (Point size : {Point{1366, 768}, {1024, 768}, {1280, 1024}, {1000, 1024}, {768, 1024}, {390, 844}}) {
    window.resize(size);
    frames(1);
    const Board& board = BoardUtils::instance->getBoard();
    for (auto [row, column] : slotsOf(board.gemsMatrix)) {
      Point piece =
          board.toStage({(column + 0.5) * Gem::GEM_SLOT_SIZE.x, (row + 0.5) * Gem::GEM_SLOT_SIZE.y});
      EXPECT_TRUE(board.contains(stage().hit(piece))) << size.x << " at " << row << ", " << column;
    }
  }
}

TEST_F(LevelOnScreen, FriendsCanBeReachedFromALevelsPanelInEveryWindow) {
  Context::dispatcher()->send(OpenPanelEvent::LEVEL_START_PANEL,
                              {.initObj = with(LevelStart{21}), .centerOnScreen = false});
  auto& start = panel<LevelStartPanel>();
  for (Point size : {Point{1366, 768}, {800, 768}, {768, 1024}, {390, 844}, {1024, 768}}) {
    window.resize(size);
    frames(1);
    const Node* button = start.find("connectGuestButton");
    ASSERT_TRUE(button);
    EXPECT_TRUE(button->contains(stage().hit(centre(*button)))) << size.x;
  }
}

TEST_F(LevelOnScreen, TheFinaleIsSeenWithItsMoves) {
  Context::helpersModel().addLocalHelper(HelpersModel::SMASH, 1);
  open(28);
  press("bars/topBoostersButton");
  seconds(1);
  press("smash");
  EXPECT_EQ(armed(), "smash");
  meetGoals();
  EndingSystem::inst->checkGameEnding();
  seconds(1);
  EXPECT_TRUE(armed().empty() && Context::popUpManager().panelsNo() == 0) << "nothing is dark any more";
  EXPECT_GT(centre(node("bars/topTasksButton")).x, core::AlignUtil::STAGE_WIDTH)
      << "the boosters' page is away";
  int moves = Context::gameModel().movesLeft();
  Context::gameModel().endGame(GameModel::END_EXIT);
  EXPECT_EQ(CallsMap::movesLeftAtEnding, moves) << "as the statistics tell";
  seconds(2.3);
  EXPECT_EQ(Context::gameModel().movesLeft(), moves) << "none flies behind the level's end";
}

TEST_F(LevelOnScreen, ABoosterIsArmedWhilePiecesFallAndPaidWhenItHits) {
  HelpersModel& helpers = Context::helpersModel();
  helpers.addLocalHelper(HelpersModel::SMASH, 2);
  open(28);
  press("bars/topBoostersButton");
  seconds(1);
  BoardUtils& utils = *BoardUtils::instance;
  auto tapWhileItMoves = [&] {
    utils.dispatchBoardEvent(BoardEvent::REMOVE_GEMS, {.gems = utils.getBoostersCandidates(1)});
    utils.dispatchBoardEvent(BoardEvent::START_ENGINE);
    press("smash");
  };
  tapWhileItMoves();
  EXPECT_EQ(armed(), "smash");
  waitFor([&] { return utils.getBoard().state.obstaclesHasLaunched; },
          20);  // all stands, and it isn't open yet
  EXPECT_EQ(helpers.getAmount(HelpersModel::SMASH), 2) << "who leaves now, keeps it";
  GemPtr target = utils.getBoostersCandidates(1).front();
  press(target->pos());
  waitFor([&] { return target->removed(); }, 20);
  EXPECT_EQ(helpers.getAmount(HelpersModel::SMASH), 1);
  waitFor([] { return !InputSystem::instance->locked; }, 20);
  Context::gameModel().movesLeft(0);
  tapWhileItMoves();
  pressIn(panel<OutOfMovesAlert>(), "okButton");
  seconds(1);
  EXPECT_EQ(helpers.getAmount(HelpersModel::SMASH), 1);
  EXPECT_EQ(armed(), "smash") << "it still waits for its target";
}

TEST_F(LevelOnScreen, AnEarlySwipeLeavesTheWebThatHasComeMeanwhile) {
  Value goal = Value::map({{"taskType", "collectSpiderwebs"}, {"amount", 9}});
  Value settings = Value::map({{"colors", 5}, {"moves", 9}, {"tasks", Value::list({goal})}});
  const char* pieces = "1 2 3 4 5,2 1 4 5 3,1 3 1 2 4,3 4 5 | _,4 5 2 - C";  // the web comes over _
  Value level = Value::list(
      {1, "tasks", Value::list({20, 60}), settings, pieces, Value::list(), Value(), Value(), Value::list()});
  Context::levelsModel().loadLevels(Value::list({level}));
  open(1);
  seconds(1);
  BoardUtils& utils = *BoardUtils::instance;
  Board& board = utils.getBoard();
  auto swipe = [&](Slot from, Slot to) {
    Point a = board.gemsMatrix.get(from.row, from.column)->pos();
    Point b = board.gemsMatrix.get(to.row, to.column)->pos();
    begin(a), frames(1), move(b), end(b);
  };
  swipe({1, 1}, {2, 1});
  waitFor([&] { return utils.hasGemsToRemoveOrExploding(); }, 5);
  waitFor([&] { return !utils.hasGemsToRemoveOrExploding() && !board.dropSystem->hasGemsInMotion(); }, 5);
  ASSERT_FALSE(board.state.obstaclesHasLaunched) << "it isn't open yet";
  swipe({3, 3}, {3, 4});
  waitFor([&] { return !board.engineRunning(); }, 20);
  EXPECT_TRUE(InputSystem::instance && !InputSystem::instance->locked);
}

TEST_F(LevelOnPage, AnArmedBoosterMakesRoomForAnother) {
  HelpersModel& helpers = Context::helpersModel();
  for (auto name : {HelpersModel::SWITCH, HelpersModel::SMASH}) helpers.addLocalHelper(name, 1);
  open(28);
  GemPtr gem = BoardUtils::instance->getBoostersCandidates(1).front();
  press("switch");
  press(gem->pos());
  EXPECT_TRUE(gem->selected());
  press("smash");
  EXPECT_EQ(armed(), "smash");
  EXPECT_FALSE(gem->selected()) << "it was to be swapped";
  press(gem->pos());
  EXPECT_EQ(helpers.getAmount(HelpersModel::SMASH), 0);
  EXPECT_EQ(helpers.getAmount(HelpersModel::SWITCH), 1) << "it hit nothing";
}

TEST_F(LevelOnScreen, OneDarkAtATime) {
  open(28);
  Dispatcher& root = *Context::dispatcher();
  for (const char* helper : {"smash", "switch"}) root.send(HelperEvent::ACTIVATE_HELPER, {.helper = helper});
  EXPECT_EQ(Context::popUpManager().panelsNo(), 1);
  root.send(HelperEvent::HELPER_USED, {.helper = "smash"});
  EXPECT_EQ(Context::popUpManager().panelsNo(), 1) << "the next booster waits for its target";
  InputSystem::instance->arm({});
  root.send(HelperEvent::HELPER_USED, {.helper = "switch"});
  EXPECT_EQ(Context::popUpManager().panelsNo(), 0);
}

TEST_F(LevelOnScreen, MovesAreSoldWhenTheyHaveRunOut) {
  open(5);
  GameModel& model = Context::gameModel();
  UserModel& user = Context::userModel();
  for (int sold = 1; sold <= 2; ++sold) {
    model.movesLeft(0);
    model.performGameEnding();
    int coins = user.coins();
    pressIn(panel<OutOfMovesAlert>(), "okButton");
    EXPECT_EQ(model.movesLeft(), 5);
    EXPECT_EQ(user.coins(), coins - 30);
    seconds(1);
    EXPECT_FALSE(Context::popUpManager().getPanel<OutOfMovesAlert>());
  }
  user.alterCoins(-user.coins());
  model.movesLeft(0);
  user.setLocale("de");  // as the server may name it at any time
  EXPECT_TRUE(root().find("bars/topTasksButton")) << "the level stands";
  model.performGameEnding();
  pressIn(panel<OutOfMovesAlert>(), "okButton");
  EXPECT_EQ(model.movesLeft(), 0);
  ASSERT_TRUE(Context::popUpManager().getPanel<OutOfMovesAlert>()) << "the offer stands";
  pressIn(root(), "cancelButton");  // of the alert about coins
  pressIn(panel<OutOfMovesAlert>(), "closeButton");
  EXPECT_FALSE(model.started());
}

TEST_F(LevelOnScreen, BoostersAreChosenForALevel) {
  HelpersModel& helpers = Context::helpersModel();
  helpers.addLocalHelper(HelpersModel::MOVES_BONUS, 1);
  auto openPanel = [this](int level = 21) -> LevelStartPanel& {
    Context::popUpManager().removeAllPanelsByClass(core::PanelClass::of<LevelStartPanel>());
    Context::dispatcher()->send(OpenPanelEvent::LEVEL_START_PANEL,
                                {.initObj = with(LevelStart{level}), .centerOnScreen = false});
    return panel<LevelStartPanel>();
  };
  auto chosen = [] {
    std::string names;
    for (const std::string& name : BoostersSelector(21).selectedBoosters()) names += name + " ";
    return names;
  };
  Container* start = &openPanel();
  Point boots = centre(*start->find("movesBonus"));
  begin(boots);
  seconds(0.6);
  end(boots);
  seconds(0.2);
  EXPECT_EQ(chosen(), "") << "the player only wanted to know";
  press(boots);
  pressIn(*start, "stripes");
  EXPECT_EQ(chosen(), "movesBonus stripes ");
  panel<PurchasePanel>().close();
  seconds(1);
  EXPECT_EQ(chosen(), "movesBonus ") << "it wasn't bought";
  pressIn(*start, "stripes");
  pressIn(panel<PurchasePanel>(), "buyButton");
  seconds(1);
  EXPECT_EQ(chosen(), "movesBonus stripes ");
  EXPECT_EQ(helpers.getAmount("stripes"), 3);
  pressIn(openPanel(), "movesBonus");
  EXPECT_EQ(chosen(), "stripes ") << "the next panel remembers";
  helpers.addLocalHelper(HelpersModel::WRAPS, 1);
  pressIn(openPanel(34), "wraps");
  EXPECT_EQ(chosen(), "stripes wraps ");
  openPanel(21);
  EXPECT_EQ(chosen(), "stripes ") << "what is locked here couldn't be put back";

  for (int passed : {31, 32}) Context::userModel().user()->levelStars[passed - 1] = 1;
  begin(centre(*openPanel(21).find("wraps")));
  seconds(0.6);
  EXPECT_EQ(static_cast<TextField&>(node("txtBody")).text(), "Opens at level 33") << "which comes next";
  openPanel(27);
  EXPECT_EQ(chosen(), "") << "some levels begin anew";
}
