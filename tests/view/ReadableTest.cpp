#include <cmath>

#include "controller/GameApp.h"
#include "core/events/ScreenEvent.h"
#include "core/managers/LangManager.h"
#include "core/managers/PopUpManager.h"
#include "events/OpenAlertEvent.h"
#include "events/OpenPanelEvent.h"
#include "events/Openings.h"
#include "model/HelpersModel.h"
#include "model/UserModel.h"
#include "platform/display/TextField.h"
#include "tests/support/StartWorld.h"
#include "view/app/LocalesPanel.h"

using namespace game;
using namespace platform;

namespace {

constexpr double SMALLEST = 21.9;  // units; 22 are 11 points on a phone of 390

class ReadableTest : public StartWorld {
 protected:
  ReadableTest() { window.resize({1170, 2532}); }

  // Texts shrink to fit their places, and stand in groups and panels that are scaled.
  static void check(const Node& node, const std::string& where) {
    if (!node.visible() || node.name == "settingsButton" || node.name == "privacyButton") return;
    if (auto text = dynamic_cast<const TextField*>(&node); text && !text->text().empty()) {
      double scale = std::sqrt(std::fabs(node.matrixTo(nullptr).determinant()));
      EXPECT_GE(text->shownSize() * scale, SMALLEST) << where << " " << node.name << ": " << text->text();
    }
    if (auto box = dynamic_cast<const Container*>(&node))
      for (const auto& child : box->children()) check(*child, where);
  }
  template <class Event>
  void open(const EventType<Event>& type, const Value& initObj = {}, double growing = 0,
            const char* tab = nullptr) {
    Context::dispatcher()->send(type, {.initObj = initObj});
    seconds(0.05 + growing);
    if (tab) press(tab);
    auto panel = Context::popUpManager().getPanel<core::Panel>();
    ASSERT_TRUE(panel) << type.name;
    check(*panel, Context::langManager().locale() + " " + std::string(type.name));
    Context::popUpManager().removeAllPanelsByClass(core::PanelClass::of<core::Panel>());
  }
  void receiveGifts() {
    Value gifts = Value::list(), from = Value::map({{"name", "Saffron"}});
    for (const char* gift : {"dragon", "life"})
      gifts.push(Value::map({{"from", from}, {"data", Value::map({{"gift", gift}})}}));
    Context::userModel().setToken("stand-in");
    Context::helpersModel().registerMessages(gifts);
    Context::helpersModel().messages()[0]->accepted = true;
    server.set("/getFBData", {{"no news"}});
  }
  void openAll() {
    using P = OpenPanelEvent;
    using A = OpenAlertEvent;
    for (const auto& panel :
         {P::ADD_LIVES_PANEL, P::DAILY_BONUS_PANEL, P::GIFTS_PANEL, P::LIKE_PANEL, P::LOCALES_PANEL,
          P::PERMISSIONS_PANEL, P::QUESTS_PANEL, P::RATE_PANEL, P::TOURNAMENT_LEADERBOARD,
          P::TOURNAMENT_COOLDOWN_PANEL, P::TOURNAMENT_SECOND_CHANCE, P::WELCOME_PANEL})
      open(panel);
    open(P::ADD_CURRENCY_PANEL, UserModel::COINS_CURRENCY);
    open(P::PURCHASE_PANEL, with(BoosterOffer{"smash"}));
    open(P::LEVEL_START_PANEL, with(LevelStart{20}));
    open(P::LEVEL_END_PANEL, with(LevelResult{.levelNo = 14}), 1);
    open(P::DEALS_PANEL, {}, 1);
    open(P::SPECIAL_SALE_PANEL, {}, 1);
    open(P::PASSED_FRIEND_PANEL, with(PassedFriend{.friendName = "Saffron", .level = 12}));
    for (const auto& alert :
         {A::AWARD_COIN_ALERT, A::EXIT_GAME_ALERT, A::NO_CURRENCY_ALERT, A::NO_LIVES_ALERT,
          A::NO_POSSIBLE_MOVES_ALERT, A::OFFLINE_ALERT, A::OUT_OF_MOVES_ALERT, A::LOGOUT_ALERT})
      open(alert);
    open(P::GIFTS_PANEL, {}, 0.5, "receivedTab");
  }
};

}  // namespace

TEST_F(ReadableTest, NoTextOnAPhoneIsTooSmallInAnyLanguage) {
  start();
  seconds(3);
  receiveGifts();
  for (const std::string& locale : LocalesPanel::SUPPORTED_LOCALES) {
    Context::userModel().setLocale(locale);
    Context::dispatcher()->send(core::ScreenEvent::CHANGE_SCREEN, {.screenName = GameApp::MAP_SCREEN});
    waitFor(GameApp::MAP_SCREEN, 30);
    seconds(2);
    Context::popUpManager().removeAllPanelsByClass(core::PanelClass::of<core::Panel>());
    check(root(), locale + " map");
    openAll();
  }
}
