#include "controller/Context.h"
#include "core/events/ScreenEvent.h"
#include "core/ui/Button.h"
#include "events/OpenPanelEvent.h"
#include "model/GameModel.h"
#include "model/HelpersModel.h"
#include "model/UserModel.h"
#include "tests/support/PlayerWorld.h"
#include "view/level/MovesLeftBar.h"
#include "view/level/StarsBarMobile.h"
#include "view/level/TasksBar.h"
#include "view/map/PermanentHelper.h"

using namespace game;
using namespace platform;

namespace {

Value goal(const char* type, int amount, int target = 0) {
  return Value::map({{"taskType", type}, {"amount", amount}, {"target", target}});
}

class BarsTest : public PlayerWorld {
 protected:
  void playFor(std::initializer_list<Value> goals, int score = 1000) {
    play({.board = "4 4 1 4 2,5 1 4 2 3,2 3 1 5 1",
          .settings = Value::map({{"tasks", Value::list(goals)}, {"score", score}})});
  }
  GameModel& model = Context::gameModel();
};

}  // namespace

TEST_F(BarsTest, WhatIsCollectedFliesToItsGoalAndCountsThere) {
  playFor({goal("collectItems", 3, 4), goal("collectItems", 9, 1)});
  root().add(make<TasksBar>());
  const TaskVO& drops = *model.tasks()[0];
  swap({1, 2}, {0, 2});
  for (int waited = 0; drops.flyingLocks < 4 && waited < 90; ++waited) frames(1);
  ASSERT_EQ(drops.flyingLocks, 4);
  Context::dispatcher()->send(core::ScreenEvent::RESIZE);  // the bar is built anew meanwhile
  seconds(0.95);
  EXPECT_EQ(drops.achieved, 0);
  seconds(0.1);
  EXPECT_EQ(drops.achieved, 1) << "they arrive one after the other";
  EXPECT_TRUE(board().engineRunning()) << "the board waits for them";
  seconds(0.4);
  EXPECT_EQ(drops.achieved, 3) << "no more than wanted";
  EXPECT_EQ(drops.flyingLocks, 0);
}

TEST_F(BarsTest, BoostersBringMoves) {
  playFor({goal("collectMoles", 9)});
  root().add(make<MovesLeftBar>());
  int moves = model.movesLeft();
  auto activate = [](std::string_view helper) {
    Context::dispatcher()->send(HelperEvent::ACTIVATE_HELPER, {.helper = std::string(helper)});
  };
  activate(HelpersModel::MOVES_BONUS);
  EXPECT_EQ(model.movesLeft(), moves + 3);
  EXPECT_EQ(model.extraMovesHelper, 0);
  activate(HelpersModel::EXTRA_MOVES);
  EXPECT_EQ(model.movesLeft(), moves + 8);
  EXPECT_EQ(model.extraMoves, 8);
  EXPECT_EQ(model.extraMovesHelper, 5);
  activate(HelpersModel::SMASH);
  EXPECT_EQ(model.movesLeft(), moves + 8);
}

TEST_F(BarsTest, APermanentBoosterIsLockedThenForSaleThenOwned) {
  HelpersModel& helpers = Context::helpersModel();
  helpers.loadHelpers(Value::list({Value::list({"smash", "permanent", 5, "coins", false, 10})}));
  auto offered = Heard<OpenPanelEvent>::on(OpenPanelEvent::PERMANENT_HELPER_PANEL);
  auto& icon = *root().add(make<PermanentHelper>(helpers.getHelper("smash")));
  auto expect = [&](bool locked, bool forSale, int offers) {
    EXPECT_EQ(icon.find("permanentHelperLock")->visible(), locked);
    EXPECT_EQ(icon.find("permanentHelperCost")->visible(), forSale);
    static_cast<core::Button&>(node("smash")).action();
    EXPECT_EQ(offered->times, offers);
  };
  Context::userModel().loadUserData(Value::map({{"xpLevel", 9}}));
  expect(true, false, 1);
  Context::userModel().loadUserData(Value::map({{"xpLevel", 10}}));
  expect(false, true, 2);
  helpers.addPermanentHelper("smash");
  expect(false, false, 2);
}

TEST_F(BarsTest, TheScoreLightsStars) {
  playFor({goal("collectMoles", 9)});  // the limits are at 200, 600 and 1000
  StarMeter& meter = *root().add(make<StarsBarMobile>());
  struct {
    int points, stars;
  } steps[] = {{199, 0}, {1, 1}, {399, 1}, {401, 3}, {5000, 3}};
  for (auto [points, stars] : steps) {
    Context::dispatcher()->send(ScoreEvent::TSCORE_UPDATE, {.score = points});
    Context::dispatcher()->send(ScoreEvent::SCORE_UPDATE, {.score = points});
    EXPECT_EQ(meter.currentStars(), stars) << model.score();
  }
}
