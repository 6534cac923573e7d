#include "core/ui/Button.h"
#include "events/LifeEvent.h"
#include "events/OpenAlertEvent.h"
#include "events/OpenPanelEvent.h"
#include "events/UserEvent.h"
#include "model/FriendsModel.h"
#include "model/LivesModel.h"
#include "model/UserModel.h"
#include "tests/support/PlayerWorld.h"
#include "view/map/LevelThumbnail.h"
#include "view/map/LevelToolTip.h"
#include "view/parts/CashBar.h"
#include "view/parts/CoinsBar.h"
#include "view/parts/LivesBar.h"

using namespace game;
using namespace platform;

namespace {

class MapBarsTest : public PlayerWorld {
 protected:
  std::string text(const char* name) { return dynamic_cast<TextField&>(node(name)).text(); }
};

struct LevelTipTest : PlayerWorld {
  LevelTipTest() : PlayerWorld(false) {}
};

}  // namespace

TEST_F(MapBarsTest, TellWhatThePlayerHas) {
  Context::registerConfig(Value::map({{"FREE_LIFE_TIME", 4000}}));
  root().add(make<LivesBar>());
  root().add(make<CashBar>());
  struct {
    double lives;
    int unlimited;
    const char *count, *time;
  } cases[] = {{2.5, 0, "2/5", "33:20"}, {2, 0, "2/5", "1:06:40"}, {5, 0, "5/5", "--:--"}};
  for (auto [lives, unlimited, count, time] : cases) {
    Context::livesModel().loadLives(Value::map(
        {{"lives", lives}, {"lifeSlots", 5}, {"timeStamp", double(machine().clock.sinceEpoch())}}));
    EXPECT_EQ(text("txtLives"), count);
    EXPECT_EQ(text("txtTimeLeft"), time);
  }
  Context::livesModel().loadLives(Value::map({{"lifeSlots", 5}, {"freeLives", 90}}));
  EXPECT_EQ(text("txtInfiniteLivesTimeLeft"), "01:30");
  EXPECT_FALSE(node("txtLives").parent()->visible());
  Context::userModel().alterCash(-5);
  EXPECT_EQ(text("txtCash"), "-5");
  EXPECT_EQ(dynamic_cast<TextField&>(node("txtCash")).format().colour, 0xff0000u);
}

TEST_F(MapBarsTest, MoreIsSoldOnlineAndNotInTheFirstLevel) {
  root().add(make<CoinsBar>());
  auto shop = Heard<OpenPanelEvent>::on(OpenPanelEvent::ADD_CURRENCY_PANEL);
  auto offline = Heard<OpenAlertEvent>::on(OpenAlertEvent::SERVER_ERROR_ALERT);
  UserModel& user = Context::userModel();
  auto press = [&] { dynamic_cast<core::Button&>(node("addCoinsButton")).action(); };
  press();
  EXPECT_EQ(offline->times, 1) << "nobody is known";
  user.setFacebookId("7");
  press();
  EXPECT_EQ(shop->times, 1);
  user.currentLevel = 1;
  press();
  EXPECT_EQ(shop->times + offline->times, 2);
  user.loadUserData(Value::map({{"levelNums", Value::list({1, 2})}, {"levelStars", Value::list({1, 1})}}));
  press();
  EXPECT_EQ(shop->times, 2) << "who is further has only played it again";
}

TEST_F(LevelTipTest, TheBetterOneStandsFirst) {
  auto player = [](const char* id, int score) {
    return Value::map(
        {{"userId", id}, {"levelNums", Value::list({7})}, {"highScores", Value::list({score})}});
  };
  struct {
    int mine, theirs;
    bool isFirst, hasCrown;
  } cases[] = {{60, 50, true, true}, {60, 90, false, true}, {60, 60, true, false}, {0, 0, true, false}};
  auto tip = root().add(make<LevelToolTip>());
  for (auto [mine, theirs, isFirst, hasCrown] : cases) {
    Context::userModel().loadUserData(player("me", mine));
    Context::friendsModel().loadGameFriends(Value::list({player("bo", theirs), player("me", mine)}));
    tip->update({7}, {380, 600});
    EXPECT_EQ(node("myself").x < node("friend").x, isFirst) << theirs;
    EXPECT_EQ(node("crown").visible(), hasCrown) << theirs;
  }
  EXPECT_FALSE(node("friend").visible()) << "who has never played there";
  tip->update({10008, 3}, {380, 600});
  EXPECT_EQ(dynamic_cast<TextField&>(node("txtLevelNo")).text(), "Level 3") << "of the quest";
  for (int level = 1; level <= 20; ++level) tip->update({level}, {380, 600});
  EXPECT_EQ(LevelThumbnail::cached(), LevelThumbnail::MAX_CACHE_SIZE);
}
