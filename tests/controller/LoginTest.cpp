#include <algorithm>

#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "core/managers/LangManager.h"
#include "core/managers/PopUpManager.h"
#include "core/managers/StorageManager.h"
#include "events/Openings.h"
#include "events/TutorialEvent.h"
#include "events/UserEvent.h"
#include "model/HelpersModel.h"
#include "model/ProductsModel.h"
#include "model/TutorialsModel.h"
#include "model/UserModel.h"
#include "platform/Machine.h"
#include "platform/display/TextField.h"
#include "tests/support/Heard.h"
#include "tests/support/StartWorld.h"
#include "view/app/ServerErrorAlert.h"

using namespace game;
using platform::Value;

namespace {

// A guest who has won a level signs in with the social network.
class LoginTest : public StartWorld {
 protected:
  LoginTest() {
    switches = Value::map({{"platform", "Android"}, {"os-text", "Linux"}, {"social", "ok"}});
    userData = Value::map({{"userId", "7"},
                           {"username", "guest_7"},
                           {"levelNums", Value::list({1})},
                           {"highScores", Value::list({900})},
                           {"levelStars", Value::list({2})}});
    start();
    waitFor([] { return Context::hasInstance() && Context::userModel().getMaxCompletedLevel() == 1; });
    userData.set("username", "Finch");  // his account's
    server.set("/mergeGuestToFb", {{Value::map({{"mergeStatus", 700}})}});
    asked();
  }
  std::string way() {
    std::string names;
    for (const std::string& name : asked())
      if (name.starts_with("/initMobi") || name.starts_with("/merge")) names += name;
    return names;
  }
  static platform::SocialNetwork& social() { return *platform::machine().extensions->social; }
};

TEST_F(LoginTest, AGuestsProgressGoesOver) {
  auto loggedIn = Heard<UserEvent>::on(UserEvent::USER_LOGIN);
  social().signIn();
  Context::userModel().loginUser();
  social().send(platform::SocialNetwork::SESSION_OPENED);  // the phone tells late that it knows him
  seconds(2);
  EXPECT_EQ(way(), "/mergeGuestToFb/initMobi");
  EXPECT_EQ(loggedIn->times, 1);
  EXPECT_EQ(Context::userModel().userId(), social().account.userId);
  EXPECT_TRUE(Context::isFBConnected());
  Context::userModel().logoutUser();
  seconds(1);
  EXPECT_FALSE(Context::isFBConnected());
}

TEST_F(LoginTest, ADealIsOfferedWhereOneIsSold) {
  initReply.set("introPackageOn", true);
  initReply.set("isBuyer", false);
  for (bool isSold : {true, false}) {
    if (!isSold) Context::productsModel().loadProducts({});
    Context::userModel().loginUser();
    seconds(2);
    EXPECT_EQ(SetupMap::DEAL_ALLOWED, isSold);
  }
}

TEST_F(LoginTest, GiftsStayWithTheirPlayer) {
  Value gift = Value::map({{"id", "1"}, {"data", Value::map({{"gift", "life"}})}});
  Value data = Value::map({{"appQuery", Value::map({{"appRequests", Value::list({gift})}})}});
  server.set("/getFBData", {{.value = data, .delay = 5}, {Value::map()}});
  Context::userModel().loginUser();
  seconds(3);
  Context::userModel().logoutUser();  // before his gifts have come
  seconds(1);
  social().account.userId = "8";
  Context::userModel().loginUser();
  seconds(6);
  EXPECT_EQ(Context::userModel().userId(), "8");
  EXPECT_EQ(Context::helpersModel().giftsPendingAccept(), 0);
}

TEST_F(LoginTest, WhoIsNewWhereManyComeIsToldSo) {
  server.set("/mergeGuestToFb", {{Value::map({{"busy", true}})}, {Value::map({{"mergeStatus", 700}})}});
  Context::userModel().loginUser();
  seconds(2);
  EXPECT_EQ(dynamic_cast<platform::TextField&>(node("txtBody")).text(),
            Context::langManager().getLang("alert_serverError_busy"));
  press("okButton");
  seconds(1);
  server.set("/initMobi", {{Value::map({{"busy", true}})}, {initReply}});
  Context::userModel().loginUser();
  auto alert = [] { return Context::popUpManager().getPanel<ServerErrorAlert>(); };
  waitFor([&] { return alert() != nullptr; });
  EXPECT_EQ(argsOf<ServerError>(alert()->initObj).error, "alert_serverError_busy");
  seconds(0.5);
  auto loaded = Heard<UserEvent>::on(UserEvent::USER_LOADED);
  press("okButton");
  waitFor([&] { return loaded->times > 0; });
}

TEST_F(LoginTest, NobodyBeginsAnewBecauseAnAnswerIsMissing) {
  mayLog("the server answered 500");
  server.set("/initMobi", {{"", AnswerTable::Answer::Kind::status}, {initReply}});
  Context::userModel().loginUser();
  auto alert = [] { return Context::popUpManager().getPanel<ServerErrorAlert>(); };
  waitFor([&] { return alert() != nullptr; });
  EXPECT_EQ(argsOf<ServerError>(alert()->initObj).error, "alert_serverError_offline");
  seconds(0.5);
  auto loaded = Heard<UserEvent>::on(UserEvent::USER_LOADED);
  press("okButton");
  waitFor([&] { return loaded->times > 0; });
}

TEST_F(LoginTest, WhoCantShowWhoHeIsBeginsAsAGuest) {
  mayLog("the server answered 500");
  server.set("/initMobi", {{"", AnswerTable::Answer::Kind::status}});
  Context::userModel().loginUser();
  seconds(2);
  start();  // by now his session is over
  server.set("/initMobi", {{"", AnswerTable::Answer::Kind::status}});
  waitFor([] { return Context::hasInstance() && Context::userModel().user() != nullptr; });
  EXPECT_TRUE(Context::isRegisteredGuest());
}

TEST_F(LoginTest, WhatIsBoughtWhileHeSignsInDoesntMakeHimAGuestAgain) {
  mayLog("the server answered 500");
  server.set("/initMobi", {{"", AnswerTable::Answer::Kind::status}, {initReply}});
  Context::userModel().loginUser();
  seconds(2);
  Context::productsModel().purchaseProduct("101");  // the store has taken its time
  asked();
  start();
  social().signIn();  // which this phone doesn't report
  seconds(4);
  EXPECT_EQ(way(), "/initMobi");
}

TEST_F(LoginTest, WhoseChangesTheServerRefusesIsToldSo) {
  auto failed = Heard<UserEvent>::on(UserEvent::USER_LOGIN_FAILED);
  Value refusal = Value::map({{"code", "Client.Authentication"}});  // the guest's password is too old
  server.set("CallsService.processCalls", {{refusal, AnswerTable::Answer::Kind::fault}});
  Context::productsModel().purchaseProduct("101");
  Context::userModel().loginUser();
  seconds(2);
  EXPECT_EQ(failed->times, 1);
  EXPECT_EQ(way(), "");
}

TEST_F(LoginTest, AFailedLoginLeavesTheGuestHisProgress) {
  mayLog("the server answered 500");
  auto failed = Heard<UserEvent>::on(UserEvent::USER_LOGIN_FAILED);
  const char* lesson = TutorialEvent::TUTORIAL_TRIGGER_RETURN_TO_MAP;
  Context::dispatcher()->send(TutorialEvent::TRIGGER_TUTORIAL, {.trigger = lesson, .triggerValue = 2});
  server.set("/mergeGuestToFb",
             {{"", AnswerTable::Answer::Kind::status}, {"nonsense"}, {Value::map({{"mergeStatus", 701}})}});
  for (int i = 1; i <= 4; ++i) {
    if (i == 4) social().setting = "cancel";
    Context::userModel().loginUser();
    seconds(2);
    EXPECT_EQ(failed->times, i);
    EXPECT_EQ(Context::userModel().userId(), "7");
    EXPECT_EQ(Context::storageManager().activeUser(), "7");
    EXPECT_FALSE(Context::isFBConnected());
    EXPECT_TRUE(Context::tutorialsModel().checkThatTutorialViewed(lesson, 2));
  }
  asked();
  start();
  social().tellsAtStart = true;
  social().signIn();
  seconds(5);
  EXPECT_EQ(way(), "/initMobiGuest") << "though the network knows him";
  EXPECT_FALSE(Context::isFBConnected());
}

}  // namespace
