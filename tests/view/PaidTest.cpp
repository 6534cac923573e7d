#include "ads/AdManager.h"
#include "controller/SetupMap.h"
#include "events/OpenAlertEvent.h"
#include "events/OpenPanelEvent.h"
#include "events/Openings.h"
#include "model/HelpersModel.h"
#include "model/LivesModel.h"
#include "model/UserModel.h"
#include "tests/support/Heard.h"
#include "tests/support/LevelOnScreen.h"
#include "view/game/elements/Gem.h"
#include "view/game/systems/BoardUtils.h"
#include "view/game/systems/EndingSystem.h"
#include "view/game/systems/InputSystem.h"
#include "view/level/ExitGameAlert.h"
#include "view/level/LevelEndPanel.h"
#include "view/level/LevelStartPanel.h"
#include "view/level/NoPossibleMovesAlert.h"
#include "view/level/OutOfMovesAlert.h"
#include "view/shop/NoLivesAlert.h"

using namespace game;
using namespace platform;

// What players pay for, or watch an advert for, comes.
using PaidTest = LevelOnScreen;

TEST_F(PaidTest, ThePlungerAndAShuffle) {
  SetupMap::ALL_HELPERS = true;
  HelpersModel& helpers = Context::helpersModel();
  helpers.addLocalHelper(HelpersModel::DETONATE_ANIMALS, 1);
  open(28);
  GameModel& model = Context::gameModel();
  GemPtr bomb = BoardUtils::instance->getGemsOfColor(4).front();
  BoardUtils::instance->transformGem(bomb, Gem::ROW_BOMB_TYPE);
  model.canUseDetonateAnimals(true);
  press("bars/topBoostersButton");
  seconds(1);
  press("detonateAnimals");
  waitFor([&] { return bomb->removed(); }, 15);
  EXPECT_EQ(helpers.getAmount("detonateAnimals"), 0);
  waitFor([] { return !InputSystem::instance->locked; }, 60);

  helpers.getHelper(HelpersModel::SHUFFLE)->cost = 5;
  int coins = Context::userModel().coins();
  GemPtr corner = BoardUtils::instance->getBoostersCandidates(1).front();
  Context::dispatcher()->send(OpenAlertEvent::NO_POSSIBLE_MOVES_ALERT);
  pressIn(panel<NoPossibleMovesAlert>(), "okButton");
  EXPECT_EQ(Context::userModel().coins(), coins - 5);
  EXPECT_TRUE(corner->isInTween()) << "it goes to another slot";
  waitFor([] { return !InputSystem::instance->locked; }, 60);
  Context::dispatcher()->send(OpenAlertEvent::NO_POSSIBLE_MOVES_ALERT);
  pressIn(panel<NoPossibleMovesAlert>(), "cancelButton");
  EXPECT_FALSE(model.started()) << "the player has given up";
}

TEST_F(PaidTest, ALevelCanBeLeftAndWithoutLivesTheyAreSold) {
  auto offers = Heard<OpenPanelEvent>::on(OpenPanelEvent::ADD_LIVES_PANEL);
  LivesModel& lives = Context::livesModel();
  open(5);
  GameModel& model = Context::gameModel();
  for (const char* answer : {"okButton", "cancelButton"}) {
    EXPECT_TRUE(model.started());
    press("settingsButton");
    seconds(1);
    press("exitButton");
    pressIn(panel<ExitGameAlert>(), answer);
    seconds(1);
  }
  EXPECT_FALSE(model.started());
  while (lives.fullLives() > 0) lives.removeLife();
  pressIn(panel<LevelEndPanel>(), "tryAgainButton");
  pressIn(panel<NoLivesAlert>(), "okButton");
  EXPECT_EQ(offers->times, 1);
}

TEST_F(PaidTest, WhoLeavesAfterTheLastGoalHasWon) {
  open(31);
  int lives = Context::livesModel().fullLives();
  press("settingsButton");
  seconds(1);
  meetGoals();
  press("exitButton");
  auto result = argsOf<LevelResult>(panel<LevelEndPanel>().initObj);
  EXPECT_EQ(result.ending, GameModel::END_SUCCESS);
  EXPECT_EQ(result.stars, 1) << "which the finale would have brought";
  EXPECT_EQ(Context::userModel().getMaxCompletedLevel(), 31);
  EXPECT_EQ(Context::livesModel().fullLives(), lives + 1);
}

TEST_F(PaidTest, NobodyIsAskedWhetherHeLeavesAWonLevel) {
  open(31);
  Context::dispatcher()->send(OpenAlertEvent::EXIT_GAME_ALERT);
  panel<ExitGameAlert>();
  meetGoals();
  EndingSystem::inst->checkGameEnding();
  waitFor([] { return !Context::popUpManager().getPanel<ExitGameAlert>(); }, 5);
  EXPECT_TRUE(Context::gameModel().started());
}

TEST_F(PaidTest, MovesAndBoostersForAnAdvert) {
  switches = Value::map({{"platform", "Android"}, {"ads", "ready"}});
  start();
  seconds(2);
  auto rewarded = [](const char* name) {
    return Value::map({{"name", name}, {"position", "rewarded"}, {"adshow", true}, {"cap", 9}});
  };
  Context::adManager().loadConfig(
      Value::list({rewarded("outOfMoves"), rewarded("addRowColumn"), rewarded("addExtraMoves")}));
  seconds(1.1);
  Context::dispatcher()->send(OpenPanelEvent::LEVEL_START_PANEL,
                              {.initObj = Value::map({{"levelNum", 21}}), .centerOnScreen = false});
  pressIn(panel<LevelStartPanel>(), "addRowColumn");
  waitFor([] { return Context::helpersModel().getAmount(HelpersModel::STRIPES) == 1; }, 10);
  waitFor([this] { return node("addExtraMoves").visible(); }, 10);
  pressIn(panel<LevelStartPanel>(), "addExtraMoves");
  Context::popUpManager().closeAllPanels();  // he has pressed once more before the advert came
  waitFor([] { return Context::helpersModel().getAmount(HelpersModel::MOVES_BONUS) == 1; }, 10);

  open(5);
  GameModel& model = Context::gameModel();
  int coins = Context::userModel().coins();
  model.movesLeft(0);
  model.performGameEnding();
  pressIn(panel<OutOfMovesAlert>(), "advButton");
  waitFor([&] { return model.movesLeft() == 5; }, 10);
  EXPECT_EQ(Context::userModel().coins(), coins);
  EXPECT_TRUE(model.started());
}
