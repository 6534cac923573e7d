#include <stdexcept>

#include "controller/SetupMap.h"
#include "core/managers/PopUpManager.h"
#include "events/HelperEvent.h"
#include "events/OpenPanelEvent.h"
#include "events/Openings.h"
#include "events/TutorialEvent.h"
#include "events/UserEvent.h"
#include "model/FriendsModel.h"
#include "model/HelpersModel.h"
#include "model/LivesModel.h"
#include "model/UserModel.h"
#include "tests/support/PlayerWorld.h"
#include "view/app/ConnectingPanel.h"
#include "view/app/RatePanel.h"
#include "view/friends/GiftsPanel.h"
#include "view/friends/InviteFriendsPanel.h"
#include "view/friends/MessageItem.h"
#include "view/friends/SendLivesPanel.h"
#include "view/level/HighScores.h"

using namespace game;
using namespace platform;

namespace {

class FriendsTest : public PlayerWorld {
 protected:
  FriendsTest() {
    SetupMap::MOBILE_SIMULATOR_TESTING = false;
    phone.social->setting = "ok";
    phone.social->account.userId = "me";
    phone.social->openSession({});
    FriendsModel::ENABLE_LIFE_GIFT = true;
    user.setFacebookId("me");
    user.setToken("stand-in");
    user.loadUserData(player("me", "Me", 700));
    friends.loadGameFriends(
        Value::list({player("a", "Ann", 900), player("b", "Bo", 500), player("c", "Cleo", 0)}));
    Value others = Value::list();
    for (const char* name : {"Di", "di Lo", "Ed", "Al"})
      others.push(Value::map({{"uid", name}, {"first_name", name}}));
    friends.registerFacebookFriends(others);
  }
  static Value player(const char* id, const char* name, int score) {
    return Value::map({{"userId", id},
                       {"username", name},
                       {"levelNums", Value::list({7})},
                       {"highScores", Value::list({score})}});
  }
  template <class T>
  T& open(const OpenPanelEvent::Type& type, const Value& initObj = {}) {
    Context::dispatcher()->send(type, {.initObj = initObj});
    seconds(0.5);
    auto* panel = Context::popUpManager().getPanel<T>();
    if (!panel) throw std::runtime_error("it didn't open");
    return *panel;
  }
  void pressTwice(std::string_view name) {
    Point at = centre(node(name));
    for (int i = 0; i < 2; ++i) begin(at), frames(2), end(at), frames(2);
  }
  // The friends in the list, as the texts name them.
  static std::string names(const Node& node, std::string_view field) {
    std::string text;
    if (auto* name = dynamic_cast<const TextField*>(&node); name && node.name == field)
      text = name->text() + " ";
    if (auto* holder = dynamic_cast<const Container*>(&node))
      for (const auto& child : holder->children()) text += names(*child, field);
    return text;
  }
  static core::Button& button(const Container& panel, std::string_view name) {
    return static_cast<core::Button&>(*panel.find(name));
  }
  std::string asked() {  // whom the network's dialog was for
    std::string text;
    for (const auto& call : phone.social->calls)
      if (call.name == "request") text += writeJson(call.data["recipients"]);
    phone.social->calls.clear();
    return text;
  }
  UserModel& user = Context::userModel();
  FriendsModel& friends = Context::friendsModel();
};

TEST_F(FriendsTest, WhoIsFoundAndChosenIsInvited) {
  SetupMap::SELECT_ALL_FRIENDS = true;
  auto& panel = open<InviteFriendsPanel>(OpenPanelEvent::INVITE_FRIENDS_PANEL);
  EXPECT_EQ(names(panel, "txtName"), "Al Di Ed di Lo ");
  press("txtSearch");
  windowStage->text("DI");
  seconds(0.1);
  EXPECT_EQ(names(panel, "txtName"), "Di di Lo ");
  press("picture");
  EXPECT_FALSE(button(panel, "selectAll").isSelected());
  pressTwice("okButton");
  EXPECT_EQ(asked(), R"(["di Lo"])") << "once, and nobody who is hidden";
  EXPECT_EQ(friends.getFriendsToInvite().size(), 3u);
}

TEST_F(FriendsTest, NamesAreFoundAsTheirOwnersWriteThem) {
  Value others = Value::list();
  for (const char* name : {"Nguyễn", "Işık", "İbrahim", "Ingrid"})
    others.push(Value::map({{"uid", name}, {"first_name", name}}));
  friends.registerFacebookFriends(others);
  for (auto [search, found] :
       {std::pair{"nguyễ", "Nguyen "}, {"ış", "Işık "}, {"ib", "İbrahim "}, {"in", "Ingrid "}}) {
    auto& panel = open<InviteFriendsPanel>(OpenPanelEvent::INVITE_FRIENDS_PANEL);
    press("txtSearch");
    windowStage->text(search);
    seconds(0.1);
    EXPECT_EQ(names(panel, "txtName"), found);
    panel.close();
    seconds(0.5);
  }
}

TEST_F(FriendsTest, WhoHasManyFriendsSeesOthersAtAKey) {
  Value many = Value::list();
  for (int i = 0; i < 60; ++i)
    many.push(Value::map({{"uid", i}, {"first_name", "Friend" + std::to_string(i)}}));
  friends.registerFacebookFriends(many);
  auto& panel = open<InviteFriendsPanel>(OpenPanelEvent::INVITE_FRIENDS_PANEL);
  std::string before = names(panel, "txtName");
  windowStage->keyDown({.code = 8});
  seconds(0.1);
  EXPECT_NE(names(panel, "txtName"), before);
}

TEST_F(FriendsTest, LivesGoToThoseWhoMayHaveOne) {
  friends.sendLife({"b"});
  told();
  auto& panel = open<SendLivesPanel>(OpenPanelEvent::SEND_LIVES_PANEL);
  EXPECT_FALSE(button(panel, "okButton").isEnabled());
  button(panel, "selectAll").isSelected(true);
  button(panel, "selectAll").action();
  button(panel, "okButton").action();
  std::string calls = told();
  EXPECT_TRUE(calls == R"(sendLives[["a","c"]])" || calls == R"(sendLives[["c","a"]])") << calls;
}

TEST_F(FriendsTest, AGiftIsTakenOnce) {
  mayLog("no whole answer in time");
  auto gift = [](const char* id, const char* name) {
    return Value::map({{"id", id},
                       {"from", Value::map({{"id", "a"}, {"name", "Ann"}})},
                       {"data", Value::map({{"gift", name}})}});
  };
  Value gifts = Value::list({gift("1", "smash"), gift("2", "smash")});
  HelpersModel& helpers = Context::helpersModel();
  int before = helpers.getAmount("smash");
  server.set("/getFBData", {{Value::map({{"appQuery", Value::map({{"appRequests", gifts}})}})}});
  open<GiftsPanel>(OpenPanelEvent::GIFTS_PANEL);
  press("receivedTab");
  server.set("/deleteApprequests", {{Value(), AnswerTable::Answer::Kind::silence}, {"ok"}});
  press("button");
  EXPECT_EQ(helpers.getAmount("smash"), before + 1);
  EXPECT_EQ(helpers.giftsPendingAccept(), 1);
  EXPECT_EQ(dynamic_cast<TextField&>(node("txtGifts")).text(), "1") << "on the tab";
  seconds(20);
  helpers.registerMessages(gifts);  // the server hasn't heard of it
  EXPECT_EQ(helpers.giftsPendingAccept(), 1);
  EXPECT_EQ(helpers.messages().size(), 2u) << "it can still be sent back";
  seconds(1);
}

struct PageInbox : PlayerWorld {
  PageInbox() : PlayerWorld(false) {}
};

TEST_F(PageInbox, ATipStaysWhileTimeIsTold) {
  auto message = std::make_shared<MessageVO>();
  message->gift = HelpersModel::LIFE_GIFT;
  message->accepted = true;  // from a stranger: nothing can be sent back
  auto item = root().add(make<MessageItem>(message));
  auto tip = [&] { return Context::popUpManager().getToolTip(*item->find("button")); };
  auto before = tip();
  ASSERT_TRUE(before);
  Context::dispatcher()->send(HelperEvent::COOLDOWN_TICK);
  EXPECT_EQ(tip(), before);
}

TEST_F(FriendsTest, TheStripRanksFriendsThenInvites) {
  auto strip = root().add(make<HighScores>(7, Call<>()));
  EXPECT_TRUE(names(*strip, "txtName").starts_with("Ann Me Bo ")) << names(*strip, "txtName");
  EXPECT_EQ(names(*strip, "txtRank"), "1 2 3 4 5 ");
  told();
  button(*strip, "sendLifeButton").action();
  EXPECT_EQ(told(), R"(sendLives[["a"]])");
  EXPECT_FALSE(strip->find("sendLifeButton")->visible());
  asked();
  button(*strip, "inviteButton").action();
  EXPECT_NE(asked(), "");
  EXPECT_FALSE(strip->find("inviteButton")->visible());
  seconds(1);
}

TEST_F(FriendsTest, PromptsGoOnceAndLoginsEnd) {
  auto lessons = Heard<TutorialEvent>::on(TutorialEvent::TRIGGER_TUTORIAL);
  int coins = user.coins();
  open<RatePanel>(OpenPanelEvent::RATE_PANEL);
  pressTwice("okButton");
  EXPECT_EQ(user.coins(), coins + 50);
  EXPECT_EQ(lessons->times, 1);
  seconds(0.5);

  phone.social->setting = "off";
  user.loginUser();
  seconds(0.5);
  auto* connecting = Context::popUpManager().getPanel<ConnectingPanel>();
  ASSERT_TRUE(connecting);
  EXPECT_TRUE(connecting->find("okButton")->visible()) << "it says that it failed";
  Context::dispatcher()->send(UserEvent::USER_LOADED);
  seconds(0.5);
  EXPECT_FALSE(Context::popUpManager().getPanel<ConnectingPanel>());
}

}  // namespace
