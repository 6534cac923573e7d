#include "model/FriendsModel.h"

#include "events/UserEvent.h"
#include "model/ProductsModel.h"
#include "model/UserModel.h"
#include "tests/support/PlayerWorld.h"

using namespace game;
using platform::Value;

namespace {

Value player(const char* id, const char* name, std::initializer_list<Value> levels,
             std::initializer_list<Value> scores, Value questLevels = {}) {
  return Value::map({{"userId", id},
                     {"username", name},
                     {"levelNums", Value::list(levels)},
                     {"highScores", Value::list(scores)},
                     {"qlevelNums", questLevels}});
}

class FriendsModelTest : public PlayerWorld {
 protected:
  FriendsModelTest() {
    Context::userModel().loadUserData(player("me", "Me", {7}, {60}));
    friends.loadGameFriends(Value::list({player("c", "Cleo", {3, 7}, {10, 50}), player("a", "Ann", {7}, {50}),
                                         player("b", "Bo", {7}, {90}, Value::list({10001})),
                                         player("", "Nobody", {7}, {99}), player("me", "Me", {7}, {60})}));
  }
  static std::string names(const FriendsModel::Friends& list) {
    std::string text;
    for (const auto& each : list) text += each->username + " ";
    return text;
  }
  FriendsModel& friends = Context::friendsModel();
};

TEST_F(FriendsModelTest, KnowsWhoIsWhere) {
  EXPECT_EQ(names(friends.gameFriends()), "Ann Bo Cleo ");
  EXPECT_EQ(names(friends.getTopScoresProvider(7)), "Bo Me Ann Cleo ");
  EXPECT_EQ(names(friends.getTopScoresProvider(3, false)), "Cleo ");
  EXPECT_EQ(names(friends.getLevelFriends(7)), "Bo Ann Cleo ") << "a quest doesn't take anybody off the map";
  EXPECT_EQ(friends.getLevelOpponent(7)->username, "Bo");
  EXPECT_EQ(friends.getLevelOpponent(5), nullptr);
  EXPECT_EQ(friends.getBestScore("me", 7), 60);
  EXPECT_EQ(friends.getBestScore("x", 7), 0);

  auto person = [](const char* id, const char* name) {
    return Value::map({{"uid", id}, {"first_name", name}});
  };
  friends.registerFacebookFriends(Value::list({person("x", "Xi"), person("a", "Ann"), person("d", "Di")}));
  EXPECT_EQ(names(friends.invitedFriends()), "Di Xi ");
  friends.loadGameFriends(Value::list({player("x", "Xi", {}, {})}));
  friends.registerFacebookFriends({});
  EXPECT_EQ(names(friends.invitedFriends()), "Di ");
}

TEST_F(FriendsModelTest, NamesAreMadeOfLettersThatTheGameHas) {
  for (auto [name, shown] : {std::pair("Łucja Ωmega Жук Nguyễn Ơ", "Łucja Ωmega Жук Nguyen O"),
                             {"李 Li ❤", "Li "},
                             {"李小龙", "Owl"},
                             {"(محمد)", "Owl"},
                             {"", ""}})
    EXPECT_EQ(FriendVO(Value::map({{"username", name}})).username, shown);
}

TEST_F(FriendsModelTest, EachGetsALifeNowAndThen) {
  Context::registerConfig(Value::map({{"SEND_LIFE_COOLDOWN", 12}}));
  auto sent = Heard<UserEvent>::on(UserEvent::FRIENDS_LIVES_SENT);
  friends.sendLife({"a"});
  EXPECT_EQ(told(), "") << "switched off";
  FriendsModel::ENABLE_LIFE_GIFT = true;
  friends.sendLife({"a"});
  friends.sendLife({"a", "b", "x"});
  friends.sendLife({});
  EXPECT_EQ(told(), "sendLives[[\"a\"]] sendLives[[\"b\"]]");
  EXPECT_EQ(sent->times, 3);
  EXPECT_TRUE(friends.areFriendsForLives());
  platform::machine().clock.advance(1);
  platform::machine().clock.advance(12 * 3600);
  EXPECT_EQ(sent->times, 4);
  EXPECT_TRUE(friends.canSendLife(*friends.getFriendById("a")));
}

}  // namespace
