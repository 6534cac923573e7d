#include "model/LivesModel.h"

#include "core/managers/LangManager.h"
#include "tests/support/PlayerWorld.h"

using namespace game;
using platform::Value;

namespace {

constexpr int period = 1200;  // seconds in which a life grows

class LivesModelTest : public PlayerWorld {
 protected:
  LivesModelTest() {
    phone.notifications->setting = "granted";
    Context::registerConfig(Value::map({{"FREE_LIFE_TIME", period}}));
  }
  void load(double lives, int slots, int freeLives = 0, double secondsAgo = 0) {
    double now = double(platform::machine().clock.sinceEpoch());
    this->lives.loadLives(Value::map({{"lives", lives},
                                      {"lifeSlots", slots},
                                      {"freeLives", freeLives},
                                      {"timeStamp", now - secondsAgo * 1000}}));
  }
  void wait(double time) { platform::machine().clock.advance(time); }

  LivesModel& lives = Context::livesModel();
};

TEST_F(LivesModelTest, LivesGrowWhileTheGameIsAway) {
  struct Case {
    double lives, periodsAgo;
    int full, timeToNext;
  };
  for (auto [held, ago, full, next] :
       {Case{2.5, 2, 4, 600}, {2.5, 10, 5, 1200}, {3.25, 0, 3, 900}, {3, -50, 3, 1200}}) {
    load(held, 5, 0, ago * period);
    EXPECT_EQ(lives.fullLives(), full) << held;
    EXPECT_EQ(lives.timeToNextLife(), next) << held;
  }
  lives.loadLives({});
  EXPECT_TRUE(lives.hasMaximumLives());
}

TEST_F(LivesModelTest, LivesAreSpentAndComeBack) {
  load(5, 5);
  lives.addLife();
  EXPECT_EQ(told(), "") << "no room for more";
  for (int i = 0; i < 6; ++i) lives.removeLife();
  EXPECT_EQ(lives.fullLives(), 0);
  EXPECT_EQ(told(), "removeLife[] removeLife[] removeLife[] removeLife[] removeLife[]");
  wait(period * 2.1);
  EXPECT_EQ(lives.fullLives(), 2);
  EXPECT_EQ(told(), "addLife[]") << "once, however many have come";
  lives.refillLives();
  EXPECT_EQ(told(), "");
  EXPECT_TRUE(lives.hasMaximumLives());
  wait(2);
  wait(period * 2);
  lives.removeLife();
  EXPECT_EQ(told(), "removeLife[] addLife[]") << "time in which nothing could grow counts for the first one";
}

TEST_F(LivesModelTest, UnlimitedLivesRunOut) {
  load(2, 5, 90000);
  EXPECT_EQ(lives.timeLeftForUnlimitedLives(), Context::langManager().getLang("timeLeft_days", 1));
  load(2, 5, 7500);
  EXPECT_EQ(lives.timeLeftForUnlimitedLives(), Context::langManager().getLang("timeLeft_hours", 2));
  load(2, 5, 3665, 3600);
  EXPECT_EQ(lives.timeLeftForUnlimitedLives(), "01:05");
  load(2, 5, 3667);
  platform::machine().clock.pass(3600);  // the device sleeps
  seconds(2.5);
  EXPECT_EQ(lives.timeLeftForUnlimitedLives(), "01:05");
  EXPECT_EQ(told(), "addLife[]");
  lives.removeLife();
  lives.addLife();
  lives.refillLives();
  EXPECT_EQ(lives.fullLives(), 1);
  EXPECT_EQ(told(), "");
  seconds(66);
  EXPECT_FALSE(lives.hasUnlimitedLives());
  EXPECT_EQ(lives.fullLives(), 5) << "they have come back meanwhile";
}

TEST_F(LivesModelTest, ThePhoneTellsWhenAllAreBack) {
  auto& asked = phone.notifications->calls;
  load(4, 5);
  ASSERT_EQ(asked.size(), 2);
  EXPECT_EQ(asked[0].data, 111);
  EXPECT_EQ(asked[1].data[3], period);
  asked.clear();
  lives.refillLives();
  EXPECT_EQ(asked.size(), 1) << "only taken back";
}

TEST_F(LivesModelTest, TheServerKnowsBetter) {
  core::RemoteService::SERVICES_GATEWAY = "http://server/gateway";
  int answers = 0;
  auto count = [&answers] { ++answers; };
  server.set("LivesService.getLives",
             {{Value::map({{"lives", 3}, {"lifeSlots", 6}})}, {"", AnswerTable::Answer::Kind::fault}});
  lives.getLives({lives, count});
  seconds(0.1);
  EXPECT_EQ(lives.fullLives(), 3);
  lives.getLives({lives, count});
  seconds(0.1);
  EXPECT_EQ(lives.fullLives(), 3);
  EXPECT_EQ(answers, 2);
}

}  // namespace
