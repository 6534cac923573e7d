#include "platform/extensions/Extensions.h"

#include "tests/support/World.h"

using namespace platform;

namespace {

struct Ear : Owner {
  std::string heard;
  void onNotice(const Signal& signal) { heard += std::string(signal.type) + " "; }
};

}  // namespace

using ExtensionsTest = World;

TEST_F(ExtensionsTest, StandInsAnswerAfterTheCallAsTheirSwitchSays) {
  auto ear = make<Ear>();
  {
    Extensions off, on(Value::map({{"social", "ok"}, {"ads", "closed"}, {"notify", "undecided"}}));
    EXPECT_FALSE(off.social->supported());
    for (Extensions* each : {&off, &on}) {
      each->social->on<&Ear::onNotice>(SocialNetwork::SESSION_OPENED, *ear);
      each->adverts->on<&Ear::onNotice>(Adverts::REWARDED_COMPLETED, *ear);
      each->adverts->on<&Ear::onNotice>(Adverts::REWARDED_DISMISSED, *ear);
      each->push->on<&Ear::onNotice>(Notifications::PERMISSION_CHANGED, *ear);
      each->social->openSession({"email"});
      each->adverts->loadRewarded();
      each->adverts->showRewarded();
      each->push->askPermission();
    }
    EXPECT_EQ(ear->heard, "");
    EXPECT_EQ(on.social->token()->userId, on.social->account.userId);
    seconds(6);
    EXPECT_EQ(ear->heard, "sessionOpened permissionChanged rewardedDismissed ");
    EXPECT_EQ(on.push->permission(), Notifications::Permission::granted);
    EXPECT_EQ(off.social->calls.size(), 1u) << "asked all the same";
  }
}
