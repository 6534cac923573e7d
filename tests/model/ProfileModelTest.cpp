#include "model/ProfileModel.h"

#include "controller/SetupMap.h"
#include "events/OpenPanelEvent.h"
#include "events/ProductEvent.h"
#include "model/DailyBonusModel.h"
#include "model/FriendsModel.h"
#include "model/UserModel.h"
#include "tests/support/PlayerWorld.h"
#include "view/map/MapScreen.h"

using namespace game;
using platform::Value;

namespace {

struct ProfileModelTest : PlayerWorld {
  ProfileModel& profile = Context::profileModel();
};

TEST_F(ProfileModelTest, WaitsForTournamentsAndSales) {
  Context::registerConfig(
      Value::map({{"TOURNAMENT_PARAMS", Value::map({{"cooldown", 100}})}, {"SPECIAL_SALE_COOLDOWN", 5}}));
  auto updated = Heard<ProductEvent>::on(ProductEvent::SPECIAL_SALE_UPDATED);
  profile.loadProfile(Value::map({{"tournamentWins", 2}, {"adsCooldown", -5}}));
  EXPECT_EQ(profile.adsCooldown(), 0);
  profile.setStatus(true);
  profile.enableSpecialSale("autumn");
  EXPECT_EQ(core::StorageManager(SetupMap::STORAGE_NAME).userData()["profile"]["specialSale"]["saleId"],
            "autumn")
      << "the program may end now";
  profile.reportAboutTournamentEnd(true);
  for (int i = 0; i < 2; ++i) profile.awardTrophy(4);
  EXPECT_EQ(told(),
            "beginWaitingTournament[] enableSpecialSale[\"autumn\"] tournamentResults[true] awardTrophy[4]");
  EXPECT_EQ(profile.winsAmount(), 3);
  platform::machine().clock.advance(1);
  platform::machine().clock.advance(2.6);
  EXPECT_EQ(profile.tournamentCooldown(), 96);
  EXPECT_EQ(profile.getSaleId(), "autumn");

  Context::userModel().loadUserData({});  // saves the profile as it is by now, too
  core::StorageManager storage(SetupMap::STORAGE_NAME);
  EXPECT_EQ(storage.userData()["profile"]["tournamentCooldown"], 96);
  EXPECT_EQ(storage.userData()["profile"]["specialSale"]["cooldown"], 1);

  seconds(1.1);
  EXPECT_EQ(profile.getSaleId(), "");
  EXPECT_EQ(updated->times, 2);

  platform::Clock& clock = platform::machine().clock;
  for (auto [away, left] : {std::pair(-50, 96), {50, 45}, {5000, 0}}) {  // a later start without the server
    int64_t now = clock.sinceEpoch();
    clock.setEpoch(now + away * 1000);
    profile.loadProfile(storage.userData()["profile"]);
    EXPECT_NEAR(profile.tournamentCooldown(), left, 1);
    EXPECT_EQ(profile.getSaleId(), away < 0 ? "autumn" : "");
    clock.setEpoch(now);
  }
}

TEST_F(ProfileModelTest, SpinsForPrizes) {
  core::RemoteService::SERVICES_GATEWAY = "http://server/gateway";
  server.set("DailyBonusService.spin", {{"75"}, {"10"}, {"", AnswerTable::Answer::Kind::fault}});
  DailyBonusModel& bonus = Context::dailyBonusModel();
  DailyBonusModel::SPIN_COST = 25;
  DailyBonusModel::RETURN_DAYS = Value::list({5, 10, 20});
  DailyBonusModel::FRIEND_BONUS = 10;
  DailyBonusModel::MAX_FRIENDS_BONUS = 15;
  bonus.loadDailyBonus(Value::map({{"returnDays", 2}}));
  EXPECT_EQ(bonus.returnBonus(), 10);
  Context::friendsModel().loadGameFriends(
      Value::list({Value::map({{"userId", "a"}}), Value::map({{"userId", "b"}})}));
  EXPECT_EQ(bonus.friendsBonus(), 15);
  Context::userModel().alterCoins(40);
  std::string spins;
  for (int i = 0; i < 3; ++i) {
    bonus.spinSlots({});
    seconds(0.1);
    spins += std::to_string(bonus.spinBonus()) + " " + std::to_string(Context::userModel().coins()) + ", ";
  }
  EXPECT_EQ(spins, "75 140, 10 150, 10 150, ") << "the first one is free, a failed one costs nothing";
  told();  // nothing waits any more
  server.set("DailyBonusService.spin", {{Value::map({{"coins", 12}})}});
  bonus.spinSlots({});
  seconds(1);
  EXPECT_EQ(Context::userModel().coins(), 12) << "the server knows of no more";
  platform::machine().clock.advance(86400);
  EXPECT_TRUE(bonus.freeSpin()) << "the page is open since yesterday";
  EXPECT_EQ(bonus.returnBonus(), 20);
  bonus.tryDailyBonus();  // he comes to the map, and doesn't spin
  platform::machine().clock.advance(86400);
  EXPECT_EQ(bonus.returnBonus(), 20);
}

TEST_F(ProfileModelTest, TheMapOffersOneThingAtATime) {
  struct Panels : platform::Owner {
    std::string opened;
    void onPanel(const platform::Signal& signal) { opened.append(signal.type).append(" "); }
  };
  auto panels = platform::make<Panels>();
  for (auto type :
       {OpenPanelEvent::DAILY_BONUS_PANEL, OpenPanelEvent::ADD_CURRENCY_PANEL, OpenPanelEvent::DEALS_PANEL})
    root().on<&Panels::onPanel>(type, *panels);
  DailyBonusModel& bonus = Context::dailyBonusModel();
  bonus.loadDailyBonus({});
  bonus.tryDailyBonus();
  EXPECT_EQ(panels->opened, "") << "nothing is switched on";
  Context::userModel().setFacebookId("7");
  SetupMap::TOGGLE_DAILY_BONUS = true;
  SetupMap::FACEBOOK_SALE_MODE = 1;
  SetupMap::DEAL_ALLOWED = SetupMap::SHOW_DEAL_POPUP = true;
  SetupMap::FIRST_RUN = SetupMap::TOURNAMENT_MODE = false;
  for (int i = 0; i < 3; ++i) bonus.tryDailyBonus();
  EXPECT_EQ(panels->opened, "dailyBonusPanel addCurrencyPanel dealsPanel ");
}

}  // namespace
