#include "controller/NotificationsController.h"
#include "controller/SetupMap.h"
#include "controller/applesign/AppleSignInManager.h"
#include "controller/applesign/AppleSignInManagerEvent.h"
#include "tests/support/PlayerWorld.h"

using namespace game;

namespace {

class PhoneServicesTest : public PlayerWorld {
 protected:
  static std::string names(platform::Extension& service) {
    std::string text;
    for (const auto& call : std::exchange(service.calls, {})) text += call.name + " ";
    return text;
  }
};

TEST_F(PhoneServicesTest, NotificationsAskOnce) {
  struct Case {
    const char *permission, *push, *local;
  };
  for (auto [permission, push, local] :
       {Case{"off", "", ""},
        {"granted", "setUp registerDevice sendTags ", "setUp registerDevice "},
        {"undecided", "setUp askPermission sendTags registerDevice ", "setUp askPermission registerDevice "},
        {"refused", "setUp openSettings sendTags ", "setUp openSettings "}}) {
    phone.push->setting = phone.notifications->setting = permission;
    NotificationsController::initPushNotifications();
    NotificationsController::initLocalNotifications();
    seconds(0.1);
    EXPECT_EQ(names(*phone.push), push) << permission;
    EXPECT_EQ(names(*phone.notifications), local) << permission;
  }
}

TEST_F(PhoneServicesTest, AppleLetsPlayersIn) {
  AppleSignInManager& apple = AppleSignInManager::instance();
  auto succeeded = Heard<platform::Nothing>::on(AppleSignInManagerEvent::ON_APPLE_SIGN_IN_SUCCESS);
  auto failed = Heard<platform::Nothing>::on(AppleSignInManagerEvent::ON_APPLE_SIGN_IN_FAIL);
  apple.loginUserApple();
  phone.apple->setting = "fail";
  apple.startAppleAPI();
  apple.loginUserApple();
  seconds(0.1);
  EXPECT_EQ(failed->times, 1);
  EXPECT_FALSE(apple.isAppleAuthenticated());
  phone.apple->setting = "ok";
  apple.loginUserApple();
  seconds(0.1);
  EXPECT_EQ(succeeded->times, 1);
  Context::storageManager().activeUser("ben");
  apple.loginUserApple();
  EXPECT_EQ(succeeded->times, 2) << "a player who is signed in needn't wait";
  core::StorageManager storage(SetupMap::STORAGE_NAME);
  EXPECT_EQ(storage.userData()["appleSignIn"]["user"], "stand-in");
}

}  // namespace
