#include "ads/AdManager.h"

#include "ads/adapter/IAdAdapter.h"
#include "ads/event/AdEvent.h"
#include "tests/support/PlayerWorld.h"

using namespace game;
using platform::Value;

namespace {

class AdManagerTest : public PlayerWorld {
 protected:
  AdManagerTest() {
    phone.adverts->setting = "ready";
    ads.justInitializeMe();
  }
  static Value row(const char* name, const char* position, bool adshow, int cap, int cooldown) {
    return Value::map({{"name", name},
                       {"position", position},
                       {"adshow", adshow},
                       {"cap", cap},
                       {"cooldown", cooldown},
                       {"duration", 30}});
  }
  static Value trigger(const char* name) { return Value::map({{"trigger", name}, {"booster", "wraps"}}); }
  AdManager& ads = Context::adManager();
};

TEST_F(AdManagerTest, AnAdvertIsDueNowAndThen) {
  EXPECT_FALSE(ads.isAdReadyForTrigger("addWrap"));
  ads.loadConfig(
      Value::list({row("addWrap", "rewarded", true, 2, 5), row("addGems", "rewarded", true, 0, 0)}));
  auto shown = Heard<AdEvent>::on(AdEvent::AD_SHOWN);
  std::string ready;
  for (int second = 1; second <= 80; ++second) {
    seconds(1);
    if (!ads.isAdReadyForTrigger("addWrap")) continue;
    ready += std::to_string(second) + " ";
    ads.tryToShowAd(trigger("addWrap"));
    seconds(phone.adverts->seconds + 0.1);
    EXPECT_EQ(shown->last.triggerData["booster"], "wraps");
  }
  EXPECT_EQ(shown->times, 2) << ready;
  ads.loadConfig(Value::list({row("addWrap", "rewarded", true, 2, 5)}));
  platform::machine().clock.pass(600);  // the device sleeps
  for (int second = 1; second <= 5; ++second) {
    seconds(1);
    EXPECT_EQ(ads.isAdReadyForTrigger("addWrap"), second == 5) << "only time in which the game runs counts";
  }
  EXPECT_FALSE(ads.isAdReadyForTrigger("addGems"));
}

TEST_F(AdManagerTest, OnlyAWatchedOneEarnsTheReward) {
  auto shown = Heard<AdEvent>::on(AdEvent::AD_SHOWN), dismissed = Heard<AdEvent>::on(AdEvent::AD_DISMISSED);
  ads.loadConfig(
      Value::list({row("addWrap", "rewarded", true, 9, 0), row("outOfMoves", "rewarded", false, 9, 0),
                   row("returnToMap", "interstitial", true, 9, 0)}));
  seconds(1.1);
  int earned = 0;
  platform::Call<> reward{ads, [&] { ++earned; }};
  phone.adverts->setting = "closed";
  ads.tryToShowAd(trigger("addWrap"), reward);
  seconds(6);
  EXPECT_EQ(shown->times, 0);
  EXPECT_EQ(dismissed->times, 1);
  EXPECT_TRUE(ads.isAdReadyForTrigger("addWrap"));
  ads.tryToShowAd(trigger("outOfMoves"));
  EXPECT_EQ(shown->times, 1) << "without an advert, at once";
  EXPECT_EQ(earned, 0) << "it was another one";
  ads.tryToShowAd(trigger("outOfMoves"), reward);
  Context::dispatcher()->send(AdEvent::SHOW_AD_AFTER_LEVEL);
  seconds(6);
  EXPECT_EQ(shown->last.triggerData["trigger"], "returnToMap");
  EXPECT_EQ(dismissed->times, 1) << "seeing the beginning is enough";
  EXPECT_EQ(earned, 1);
  EXPECT_EQ(told(), R"(setPlacement["outOfMoves"] setPlacement["outOfMoves"] setPlacement["returnToMap"])");
}

// A service that has to ask the player first.
class AskingAdapter : public IAdAdapter {
 public:
  explicit AskingAdapter(AdManager& manager) : _manager(manager) {}
  void initialize(bool) override {}
  bool isRewardedReady() const override { return true; }
  bool isInterstitialReady() const override { return true; }
  bool hasAskedUserConsent() const override { return _asked; }
  void askUserConsent() override { _asked = true; }
  void showAd() override { _manager.rewardUserForWatching(); }
  void showInterstitial() override {}

 private:
  AdManager& _manager;
  bool _asked = false;
};

TEST_F(AdManagerTest, ThePlayerIsAskedBeforeTheFirstOne) {
  AdManager::makeAdapter = [](AdManager& manager) -> std::shared_ptr<IAdAdapter> {
    return platform::make<AskingAdapter>(manager);
  };
  ads.loadConfig(Value::list({row("addWrap", "rewarded", true, 9, 0)}));
  seconds(1.1);
  auto shown = Heard<AdEvent>::on(AdEvent::AD_SHOWN);
  ads.tryToShowAd(trigger("addWrap"));
  EXPECT_EQ(shown->times, 0);
  ads.tryToShowAd(trigger("addWrap"));
  EXPECT_EQ(shown->times, 1);
}

}  // namespace
