#include "model/HelpersModel.h"

#include "controller/CallsMap.h"
#include "controller/SetupMap.h"
#include "events/HelperEvent.h"
#include "events/OpenAlertEvent.h"
#include "model/GameModel.h"
#include "model/LivesModel.h"
#include "model/UserModel.h"
#include "tests/support/PlayerWorld.h"

using namespace game;
using platform::Value;

namespace {

Value row(const char* name, const char* type, int cost, const char* currency, Value params = {},
          Value modes = {}) {
  return Value::list({name, type, cost, currency, true, 3, params, modes, 3});
}

class HelpersModelTest : public PlayerWorld {
 protected:
  HelpersModelTest() {
    helpers.loadHelpers(
        Value::list({row("smash", "inGame", 40, "cash"),
                     row("stripes", "preLevel", 30, "coins", {}, Value::list({"boss"})),
                     row("extraMoves", "fixed", 25, "cash"), row("shuffle", "fixed", 9, "coins"),
                     row("detonateAnimals", "inGame", 0, "coins"), row("life", "fixed", 0, "coins"),
                     row("lantern", "permanent", 0, "coins"),
                     row("wand", "inGame", 5, "coins", Value::map({{"coolDown", 60}}))}));
    Context::userModel().loadUserData(Value::map({{"coins", 100}, {"cash", 30}}));
    told();
  }
  void have(const char* name, int amount) {
    helpers.loadUserHelpers(Value::list({Value::map({{"name", name}, {"amount", amount}})}));
  }
  HelpersModel& helpers = Context::helpersModel();
};

TEST_F(HelpersModelTest, UsesWhatIsHeldOrPaidFor) {
  struct Case {
    const char* name;
    int amount;
    bool used;
    const char* said;
  };
  auto activated = Heard<HelperEvent>::on(HelperEvent::ACTIVATE_HELPER);
  auto alerts = Heard<OpenAlertEvent>::on(OpenAlertEvent::NO_CURRENCY_ALERT);
  int expected = 0;
  for (auto [name, amount, used, said] : {Case{"smash", 1, true, ""},  // not before it has a target
                                          {"smash", 0, false, ""},
                                          {"stripes", 0, false, ""},
                                          {"extraMoves", 2, true, "removeHelper[\"extraMoves\"]"},
                                          {"extraMoves", 0, true, "removeCash[25]"},
                                          {"extraMoves", 0, false, ""},  // 5 are left
                                          {"shuffle", 0, true, "removeCoins[9]"},
                                          {"detonateAnimals", 1, false, ""},  // not on this level
                                          {"life", 1, false, ""},
                                          {"unknown", 1, false, ""}}) {
    SCOPED_TRACE(name);
    have(name, amount);
    EXPECT_EQ(helpers.useHelper(name), used);
    EXPECT_EQ(told(), said);
    EXPECT_EQ(activated->times, expected += used);
    EXPECT_TRUE(!used || activated->last.helper == name);
  }
  EXPECT_EQ(alerts->times, 1);
  EXPECT_EQ(alerts->last.initObj, "cash");
  Context::gameModel().canUseDetonateAnimals(true);
  have("detonateAnimals", 1);
  EXPECT_TRUE(helpers.useHelper("detonateAnimals"));
  helpers.spend("smash");
  EXPECT_EQ(told(), "") << "there is none";
  have("smash", 1);
  helpers.spend("smash");
  EXPECT_EQ(told(), "removeHelper[\"smash\"]");
}

TEST_F(HelpersModelTest, PackagesCostCoins) {
  auto alerts = Heard<OpenAlertEvent>::on(OpenAlertEvent::NO_CURRENCY_ALERT);
  EXPECT_TRUE(helpers.buyHelperPackage("smash"));
  EXPECT_EQ(helpers.getAmount("smash"), 3);
  EXPECT_TRUE(CallsMap::isBuyer);
  EXPECT_EQ(told(), "removeCoins[40] addHelpers[\"smash\",3]");
  EXPECT_TRUE(helpers.buyHelperPackage("smash"));
  EXPECT_FALSE(helpers.buyHelperPackage("smash"));
  EXPECT_EQ(alerts->last.initObj, "cash");
  EXPECT_FALSE(helpers.buyHelperPackage("unknown"));
}

TEST_F(HelpersModelTest, LessonsLendForNothing) {
  helpers.makeZeroCost("smash");
  EXPECT_TRUE(helpers.buyHelperPackage("smash"));
  EXPECT_FALSE(CallsMap::isBuyer);
  EXPECT_EQ(Context::userModel().coins(), 100);
  core::StorageManager storage(SetupMap::STORAGE_NAME);
  EXPECT_EQ(storage.userData()["helpers"][0]["cost"], 40) << "not for ever, when the game ends here";
  helpers.restoreAllCosts();
  EXPECT_EQ(helpers.getHelper("smash")->cost, 40);
}

TEST_F(HelpersModelTest, GivesBoostersAway) {
  EXPECT_TRUE(helpers.rewardHelper("wand", 2));
  EXPECT_TRUE(helpers.rewardHelper("wand", 1, true));
  EXPECT_FALSE(helpers.rewardHelper("wand", 0));
  helpers.unrewardHelperLocally("wand");
  helpers.addLocalHelper("wand", 4);
  EXPECT_EQ(helpers.getAmount("wand"), 6);
  EXPECT_EQ(Context::storageManager().userData()["helpers"][7]["amount"], 6) << "also after the next start";
  for (const char* name : {"lantern", "lantern", "wand"}) helpers.addPermanentHelper(name);
  EXPECT_EQ(told(), "addHelpers[\"wand\",2] addHelper[\"lantern\"]");
  EXPECT_EQ(helpers.filterByMode({"wand", "stripes", "unknown"}, "tasks"), std::vector<std::string>{"wand"});
  EXPECT_EQ(helpers.filterByMode(helpers.preLevelHelpers(), "boss").size(), 1);
  Context::userModel().currentLevel = 3;
  EXPECT_EQ(helpers.getJustUnlockedBooster()->name, "smash");
}

TEST_F(HelpersModelTest, AcceptsGiftsOneAtATime) {
  auto request = [](const char* id, const char* gift) {
    return Value::map({{"id", id},
                       {"from", Value::map({{"id", "9"}, {"name", "Ann"}})},
                       {"data", Value::map({{"gift", gift}, {"qty", 5}})}});
  };
  helpers.registerMessages(Value::list({request("a", "wand"), request("b", "life"), request("c", "")}));
  EXPECT_EQ(helpers.giftsPendingAccept(), 2);
  Context::livesModel().removeLife();
  EXPECT_FALSE(helpers.maxReached("life"));
  told();
  helpers.acceptGift("wand", "a");
  helpers.acceptGift("life", "b");
  EXPECT_EQ(helpers.getAmount("wand"), 1);
  EXPECT_TRUE(helpers.maxReached("life"));
  EXPECT_EQ(told(), "addHelper[\"wand\"] addLife[] addHelper[\"life\"]");
  EXPECT_EQ(helpers.giftsPendingAccept(), 0);
  EXPECT_EQ(helpers.getCooldown("wand"), 60);
  platform::machine().clock.advance(2);
  platform::machine().clock.advance(3.6);
  EXPECT_EQ(helpers.getCooldown("wand"), 55);
  helpers.sendGiftBack(helpers.messages()[0]);
  EXPECT_EQ(helpers.messages().size(), 1);
  helpers.registerMessages({});
  EXPECT_TRUE(helpers.messages().empty());
  seconds(0.1);
  EXPECT_EQ(server.takeQuestions().size(), 2) << "the social network's requests are taken away";
}

}  // namespace
