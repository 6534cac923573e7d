#include "main/StandIns.h"

#include "tests/support/StartWorld.h"

using namespace platform;

class StandInsTest : public StartWorld {};

TEST_F(StandInsTest, AnAdvertStaysUntilItIsClosedAndRewardsWhoSawItAll) {
  switches.set("ads", "ready");
  start();
  waitFor([this] { return root().find("startGameButton") != nullptr; });
  game::showAdverts(*machine().extensions, *windowStage);
  Adverts& adverts = *machine().extensions->adverts;
  int earned = 0, closed = 0;
  adverts.on(Adverts::REWARDED_COMPLETED, {adverts, [&] { ++earned; }});
  adverts.on(Adverts::REWARDED_DISMISSED, {adverts, [&] { ++closed; }});
  for (bool sawAll : {false, true}) {
    adverts.loadRewarded();
    adverts.showRewarded();
    seconds(sawAll ? 6 : 2);
    EXPECT_EQ(closed, sawAll);
    press(Point{707, 61});
    EXPECT_EQ(earned, sawAll);
  }
  EXPECT_EQ(closed, 2);
}
