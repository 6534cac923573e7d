#include "view/game/Game.h"

#include "controller/Context.h"
#include "core/events/ScreenEvent.h"
#include "core/managers/LayoutManager.h"
#include "core/utils/AlignUtil.h"
#include "model/GameModel.h"
#include "platform/display/TextField.h"
#include "tests/support/GameWorld.h"

using namespace game;
using namespace platform;
using core::LayoutManager;

using GameTest = GameWorld;

TEST_F(GameTest, BoardsFitIntoTheirSpace) {
  GameModel& model = Context::gameModel();
  LayoutManager::DEFAULT_LAYOUT_SIZE = {1024, 768};
  core::AlignUtil::STAGE_WIDTH = 768, core::AlignUtil::STAGE_HEIGHT = 1024;
  play({.board = "1 2 3 4 5 1 2 3 4"});
  Rect space = *LayoutManager::askRectangle("GameScreen.boardSpace");
  Point middle = {space.x + space.width / 2, space.y + space.height / 2};
  EXPECT_NEAR(model.boardScale, space.width / (9 * 84), 0.001);
  EXPECT_NEAR(board().toStage({4.5 * 84, 42}).x, middle.x, 1);

  core::AlignUtil::STAGE_HEIGHT += 200;  // a longer phone
  Context::dispatcher()->send(core::ScreenEvent::RESIZE);
  EXPECT_NEAR(board().toStage({0, 42}).y, middle.y + 100, 1);
  core::AlignUtil::STAGE_HEIGHT -= 200;

  play({.board = "1 2 3 4,4 3 2 1"});
  EXPECT_EQ(model.boardScale, 1);
  EXPECT_EQ(model.boardPos, (Point{middle.x - 2 * 84, middle.y - 84}));
}

TEST_F(GameTest, PointsRiseFromWhereTheyWereWon) {
  play({.board = "1 1 2 1"});
  Value colours = LayoutManager::ask("Colors.txtScoreColors"),
        style = LayoutManager::ask("GameScreen.txtScore");
  struct Case {
    ScoreEvent event;
    double size;
    int colour;
  };
  Value jelly = LayoutManager::ask("Colors.txtScoreJellyColor"),
        boss = LayoutManager::ask("Colors.txtScoreBossColor");
  for (const auto& [event, size, colour] :
       {Case{{.score = 60, .color = 2, .taskType = "match3"}, 1, colours[1].whole()},
        {{.score = 120, .color = 6, .taskType = "match4"}, 2, colours[5].whole()},
        {{.score = 10, .color = -1}, 1, jelly.whole()},
        {{.score = 10, .color = SlotVO::COLOR_GOLD_COIN}, 1, 0xffffff},
        {{.score = 900, .color = 1, .boss = true}, 2, boss.whole()}}) {
    ScoreEvent placed = event;
    placed.pos = {100, 200};
    Context::dispatcher()->send(ScoreEvent::SCORE_UPDATE, placed);
    Context::dispatcher()->send(ScoreEvent::SCORE_UPDATE, {.pos = placed.pos, .score = 5});
    auto text = std::dynamic_pointer_cast<TextField>(view->children().back());
    ASSERT_TRUE(text && view->count() == 2) << "only the larger one of a place is shown";
    EXPECT_EQ(text->text(), std::to_string(event.score));
    EXPECT_EQ(text->format().size, size * style["size"].number());
    EXPECT_EQ(int(text->format().colour), colour);
    seconds(event.boss ? 1.3 : 0.9);
    EXPECT_FALSE(text->disposed());
    EXPECT_LT(text->y, 175);
    seconds(0.2);
    EXPECT_TRUE(text->disposed());
  }
}

TEST_F(GameTest, ALevelThatEndsDuringItsIntroCallsNobody) {
  play({.board = "1 2 3 4"});
  bool called = false;
  view->playIntro({*view, [&] { called = true; }});
  seconds(0.2);
  Context::dispatcher()->send(GameEvent::END_GAME);
  seconds(1);
  EXPECT_FALSE(called);
  EXPECT_FALSE(view->board());
}
