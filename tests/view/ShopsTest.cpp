#include "controller/SetupMap.h"
#include "core/managers/PopUpManager.h"
#include "core/managers/SoundsManager.h"
#include "events/OpenPanelEvent.h"
#include "model/DailyBonusModel.h"
#include "model/LivesModel.h"
#include "model/ProductsModel.h"
#include "model/ProfileModel.h"
#include "model/UserModel.h"
#include "platform/audio/Sound.h"
#include "tests/support/PlayerWorld.h"
#include "view/shop/AddCurrencyPanel.h"
#include "view/shop/AddLivesPanel.h"
#include "view/shop/DailyBonusPanel.h"
#include "view/shop/DealsPanel.h"
#include "view/shop/SpecialSalePanel.h"

using namespace game;
using namespace platform;

namespace {

Value pack(const char* id, const Value& award, const char* sale = "") {
  return Value::map({{"id", id}, {"award", award}, {"price", "$1"}, {"specialSale", sale}});
}

class ShopsTest : public PlayerWorld {
 protected:
  ShopsTest() {
    mayLog("there is no text \"product_");
    core::RemoteService::SERVICES_GATEWAY = "http://server/gateway";
    SetupMap::MOBILE_SIMULATOR_TESTING = ProductsModel::SPECIAL_SALE_ENABLED = true;
    Context::productsModel().loadProducts(
        Value::map({{"coins", Value::list({pack("1", 100), pack("2", 500, "9")})},
                    {"cash", Value::list({pack("3", 10)})},
                    {"lives", Value::list({pack("4", "refill"), pack("5", "slot"), pack("6", "day")})},
                    {"special_offers", Value::list({pack("7", 1000)})},
                    {"special_sale", Value::list({pack("9", 700)})}}));
    Context::profileModel().loadProfile(Value::map());
    user.loadUserData(Value::map({{"coins", 0}}));
  }
  template <class T>
  T* open(const OpenPanelEvent::Type& type, const Value& initObj = {}) {
    Context::dispatcher()->send(type, {.initObj = initObj});
    seconds(0.5);
    return Context::popUpManager().getPanel<T>();
  }
  static void choose(Container& panel, std::string_view name) {
    static_cast<core::Button&>(*panel.find(name)).action();
  }
  UserModel& user = Context::userModel();
  LivesModel& lives = Context::livesModel();
};

}  // namespace

TEST_F(ShopsTest, APackIsGotOnceAndMayStartASale) {
  open<AddCurrencyPanel>(OpenPanelEvent::ADD_CURRENCY_PANEL, "coins");
  choose(*open<AddCurrencyPanel>(OpenPanelEvent::ADD_CURRENCY_PANEL, "coins"), "buyButton");
  EXPECT_EQ(user.coins(), 100) << "though two shops are open";
  seconds(0.5);
  ASSERT_FALSE(Context::popUpManager().getPanel<AddCurrencyPanel>());

  open<AddCurrencyPanel>(OpenPanelEvent::ADD_CURRENCY_PANEL, "coins");
  Context::productsModel().purchaseProduct("2");
  seconds(0.5);
  auto* sale = Context::popUpManager().getPanel<SpecialSalePanel>();
  ASSERT_TRUE(sale);
  choose(*sale, "buyButton");
  EXPECT_EQ(user.coins(), 100 + 500 + 700);
  EXPECT_TRUE(lives.hasUnlimitedLives());
  EXPECT_EQ(Context::profileModel().getSaleId(), "");
  seconds(3);
  EXPECT_EQ(Context::popUpManager().panelsNo(), 0);
}

TEST_F(ShopsTest, AnOpenShopHearsWhatCanBeBought) {
  auto* shop = open<AddCurrencyPanel>(OpenPanelEvent::ADD_CURRENCY_PANEL, "coins");
  auto canBuy = [&] { return static_cast<core::Button&>(*shop->find("buyButton")).isEnabled(); };
  EXPECT_TRUE(canBuy());
  for (bool active : {false, true}) {
    Context::productsModel().activate("1", active);
    EXPECT_EQ(canBuy(), active);
  }
}

TEST_F(ShopsTest, LivesThatThePlayerHasCantBeBought) {
  lives.loadLives(Value::map({{"lives", 4}, {"lifeSlots", 4}}));
  auto* shop = open<AddLivesPanel>(OpenPanelEvent::ADD_LIVES_PANEL);
  ASSERT_TRUE(shop);
  auto canBuy = [&] { return static_cast<core::Button&>(*shop->find("buyButton")).isEnabled(); };
  EXPECT_FALSE(canBuy()) << "all lives are there, so the first pack isn't chosen";
  shop->close();
  seconds(0.5);
  lives.removeLife();
  shop = open<AddLivesPanel>(OpenPanelEvent::ADD_LIVES_PANEL);
  EXPECT_TRUE(canBuy());
  lives.addLife();
  EXPECT_FALSE(canBuy()) << "it has grown meanwhile";
  lives.removeLife();
  shop->find("selector")->send(core::Button::TRIGGERED);
  told();
  choose(*shop, "buyButton");
  EXPECT_EQ(told(), R"(purchaseProduct["4"])");
  EXPECT_EQ(lives.fullLives(), 4);
  seconds(3);
  EXPECT_EQ(Context::popUpManager().panelsNo(), 0) << "whatever the server says";
}

TEST_F(ShopsTest, TheWelcomeOfferIsForThoseWhoNeverBought) {
  SetupMap::DEAL_ALLOWED = true;
  auto* offer = open<DealsPanel>(OpenPanelEvent::DEALS_PANEL);
  ASSERT_TRUE(offer);
  choose(*offer, "buyButton");
  EXPECT_EQ(user.coins(), 1000);
  EXPECT_FALSE(SetupMap::DEAL_ALLOWED);
  seconds(0.5);
  offer = open<DealsPanel>(OpenPanelEvent::DEALS_PANEL);
  EXPECT_FALSE(static_cast<core::Button&>(*offer->find("buyButton")).isEnabled());
}

class DailyBonusTest : public ShopsTest {
 protected:
  DailyBonusTest() {
    DailyBonusModel::PAY_TABLE =
        Value::list({Value::map({{"prize", 50}, {"combination", Value::list({1, 2})}})});
    DailyBonusModel::RETURN_DAYS = Value::list({1, 2, 3, 4, 5, 6});
    DailyBonusModel::SPIN_COST = 25;
    Context::dailyBonusModel().loadDailyBonus(Value::map({{"freeSpin", true}, {"returnDays", 3}}));
    server.set("DailyBonusService.spin", {{"50"}});
    panel = open<DailyBonusPanel>(OpenPanelEvent::DAILY_BONUS_PANEL);
  }
  DailyBonusPanel* panel;
};

TEST_F(DailyBonusTest, EachSpinIsPaidOutOnce) {
  ASSERT_TRUE(panel);
  choose(*panel, "freeButton");
  seconds(8);
  EXPECT_EQ(user.coins(), 0) << "the player is still being told";
  seconds(1.5);
  EXPECT_EQ(user.coins(), 53);
  core::SoundsManager& sounds = Context::soundsManager();
  sounds.loadSound("slotSpin", std::make_shared<Sound>());
  choose(*panel, "spinButton");
  seconds(3);
  EXPECT_EQ(user.coins(), 28);
  EXPECT_TRUE(sounds.isPlaying("slotSpin"));
  Context::popUpManager().removePanel(*panel);
  EXPECT_FALSE(sounds.isPlaying("slotSpin"));
  EXPECT_EQ(user.coins(), 81) << "also when the panel is taken away";
}

TEST_F(DailyBonusTest, APrizeThatTheTableLacksEndsIt) {
  server.set("DailyBonusService.spin", {{"7"}});
  choose(*panel, "freeButton");
  seconds(1);
  EXPECT_FALSE(Context::popUpManager().getPanel<DailyBonusPanel>());
  EXPECT_EQ(Context::popUpManager().panelsNo(), 1) << "it says so";
  EXPECT_EQ(user.coins(), 10) << "the server has given it";
}
