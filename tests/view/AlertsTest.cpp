#include "core/managers/PopUpManager.h"
#include "core/ui/Button.h"
#include "events/OpenAlertEvent.h"
#include "events/OpenPanelEvent.h"
#include "events/Openings.h"
#include "model/HelpersModel.h"
#include "model/LivesModel.h"
#include "model/PromotionModel.h"
#include "model/UserModel.h"
#include "tests/support/PlayerWorld.h"
#include "util/Callback.h"

using namespace game;
using namespace platform;

namespace {

template <bool isMobile>
struct AlertsOn : PlayerWorld {
  AlertsOn() : PlayerWorld(isMobile) {}
  void open(const OpenAlertEvent::Type& alert, const Value& initObj = {}) {
    Context::dispatcher()->send(alert, {.initObj = initObj});
    seconds(0.5);
  }
  void choose(const char* name) { static_cast<core::Button&>(node(name)).action(); }
  int opened() { return Context::popUpManager().panelsNo(); }
};
using AlertsTest = AlertsOn<true>;
using AlertsOnPage = AlertsOn<false>;

Value error(const char* type, Value callback = {}) {
  return with(
      ServerError{.error = "alert_serverError_service", .type = type, .callback = std::move(callback)});
}

}  // namespace

TEST_F(AlertsTest, AnswersLeadOn) {
  mayLog("there is no text");  // a server may send its own
  using E = OpenAlertEvent;
  auto coins = Heard<OpenPanelEvent>::on(OpenPanelEvent::ADD_CURRENCY_PANEL);
  auto lives = Heard<OpenPanelEvent>::on(OpenPanelEvent::ADD_LIVES_PANEL);
  Value news = Value::map({{"title", "News"}, {"message", "Hello!"}, {"button", "Fine"}});
  struct Case {
    E::Type alert;
    Value initObj;
    const char* button;
    int left = 0;  // what is open then
  };
  for (const Case& c : {Case{E::UPDATE_APP_ALERT, with(UpdateApp{"forcedUpdate"}), "okButton", 1},
                        {E::UPDATE_APP_ALERT, with(UpdateApp{"recommendedUpdate"}), "updateButton"},
                        {E::UPDATE_APP_ALERT, with(UpdateApp{"notification", news}), "okButton"},
                        {E::AWARD_COIN_ALERT, 10, "okButton"},
                        {E::OFFLINE_ALERT, {}, "okButton"},
                        {E::EGL_OFFLINE_ALERT, {}, "okButton"},
                        {E::NO_CURRENCY_ALERT, "cash", "okButton", 1},
                        {E::NO_LIVES_ALERT, {}, "okButton", 1},
                        {E::MOVES_BLOW_ALERT, {}, nullptr}}) {
    SCOPED_TRACE(c.alert.name);
    open(c.alert, c.initObj);
    ASSERT_EQ(opened(), c.button != nullptr) << "only a level can end by a fuse";
    if (c.button) choose(c.button);
    EXPECT_EQ(opened(), c.left);
    Context::popUpManager().closeAllPanels();
    seconds(0.5);
  }
  EXPECT_EQ(coins->last.initObj, "cash");
  EXPECT_EQ(lives->times, 1);
}

TEST_F(AlertsTest, OutOfLivesUntilOneHasGrown) {
  LivesModel& lives = Context::livesModel();
  lives.loadLives(Value::map({{"lives", 0.99}, {"lifeSlots", 4}}));
  open(OpenAlertEvent::NO_LIVES_ALERT);
  EXPECT_EQ(opened(), 1);
  seconds(lives.timeToNextLife() + 2);
  EXPECT_EQ(lives.fullLives(), 1);
  EXPECT_EQ(opened(), 0);
}

TEST_F(AlertsTest, NoGameIsAdvertisedWhereNoneIsKnown) {
  PromotionModel::registerLivesPromoData(Value::map({{"game_name", "acorns"}}));
  open(OpenAlertEvent::NO_LIVES_ALERT);
  choose("cancelButton");
  seconds(0.5);
  EXPECT_EQ(opened(), 0);
}

TEST_F(AlertsTest, AnErrorMayBeTriedAgain) {
  int tries = 0;
  open(OpenAlertEvent::SERVER_ERROR_ALERT,
       error("simpleError", Callback::of({Context::userModel(), [&] { ++tries; }})));
  choose("okButton");
  EXPECT_EQ(tries, 1) << "at once";
}

TEST_F(AlertsOnPage, AFatalErrorStays) {
  open(OpenAlertEvent::SERVER_ERROR_ALERT, error("fatalError"));
  EXPECT_EQ(opened(), 1);
  EXPECT_FALSE(root().find("okButton"));
}

TEST_F(AlertsTest, AShuffleCostsWhatItSays) {
  int cost = Context::helpersModel().getHelper(HelpersModel::SHUFFLE)->cost = 5;
  play({"123,451,235"});
  for (int coins : {cost - 1, cost}) {
    Context::userModel().loadUserData(Value::map({{"coins", coins}}));
    open(OpenAlertEvent::NO_POSSIBLE_MOVES_ALERT);
    choose("okButton");
    EXPECT_EQ(Context::userModel().coins(), coins < cost ? coins : 0);
    EXPECT_EQ(opened(), coins < cost ? 2 : 0) << "the offer stands, below the one of coins";
    Context::popUpManager().closeAllPanels();
    seconds(0.5);
  }
}
