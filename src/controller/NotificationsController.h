#pragma once

#include <string_view>

namespace game {

// Sets up the phone's notifications: those that a server pushes, and those that the game plans itself. Where
// the phone has none, or the player doesn't want any, the game goes on without them.
class NotificationsController {
 public:
  static constexpr std::string_view PUSH_CHANNEL = "mqp", LOCAL_CHANNEL = "mqn";
  static void initPushNotifications();
  static void initLocalNotifications();
};

}  // namespace game
