#include "model/UserModel.h"

#include "controller/Context.h"
#include "model/HelpersModel.h"
#include "model/LivesModel.h"
#include "tests/support/GameWorld.h"

using namespace game;
using platform::Value;

namespace {

class UserModelTest : public GameWorld {
 protected:
  UserModel& user = Context::userModel();
};

TEST_F(UserModelTest, StartsWithoutAServer) {
  EXPECT_EQ(user.username(), "Anonymous");
  EXPECT_EQ(Context::livesModel().fullLives(), 4);
  user.currentLevel = 1;
  user.saveUserScore(1000, 2);
  EXPECT_TRUE(Context::helpersModel().useHelper("shuffle"));
  seconds(3);
}

}  // namespace
