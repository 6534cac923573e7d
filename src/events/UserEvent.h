#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "platform/base/Dispatcher.h"

namespace game {

class UserVO;

// The player's data and account.
struct UserEvent {
  using Type = platform::EventType<UserEvent>;
  static constexpr Type USER_DATA_CHANGE{"userData"};  // user
  static constexpr Type USER_LOADED{"userLoaded"};
  static constexpr Type USER_LOGIN{"userLogin"};
  static constexpr Type USER_LOGIN_FAILED{"userLoginFailed"};  // error
  static constexpr Type USER_LOGOUT{"userLogout"};
  static constexpr Type USER_LOCK_REMOVED{"userLockRemoved"};  // nobody sends it
  static constexpr Type LOCALE_CHANGE{"localeChange"};
  static constexpr Type FRIENDS_CHANGE{"friendsChange"};
  static constexpr Type FRIENDS_LIVES_SENT{"friendsLivesSent"};
  static constexpr Type ACTIVE_TIME_TICK{"activeTimeTick"};
  static constexpr Type ACTIVE_TIME_AWARD{"activeTimeAward"};
  static constexpr Type APP_REACTIVATE_TIME{"appReactivateTime"};  // time: milliseconds spent inactive
  static constexpr Type TDAILY_TIME_TICK{"tdailyTimeTick"};        // time

  std::shared_ptr<UserVO> user;
  int64_t time = 0;
  std::string error;  // key of the text that tells why; may be empty
};

}  // namespace game
