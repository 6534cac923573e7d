#include "controller/NotificationsController.h"

#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "core/utils/DisplayUtil.h"
#include "model/UserModel.h"
#include "platform/Machine.h"
#include "platform/extensions/Extensions.h"

using namespace platform;

namespace game {
namespace {

void checkPermission(Notifications& service) {
  switch (service.permission()) {
    case Notifications::Permission::granted: service.registerDevice(); break;
    case Notifications::Permission::refused:
      if (service.canOpenSettings()) service.openSettings();
      break;
    case Notifications::Permission::undecided:
      service.on(Notifications::PERMISSION_CHANGED, {service, [&service] {
                                                       service.off(Notifications::PERMISSION_CHANGED);
                                                       checkPermission(service);
                                                     }});
      service.askPermission();
  }
}

}  // namespace

void NotificationsController::initPushNotifications() {
  if (!machine().extensions) return;
  PushNotifications& push = *machine().extensions->push;
  if (!push.supportsProvider("onesignal")) return;
  push.setUp(Context::config()["ONE_SIGNAL_APP_ID"].text(), std::string(PUSH_CHANNEL), "Mossquill P Channel");
  checkPermission(push);
  if (push.canSendTags())
    push.sendTags(Value::map({{"isBuyer", SetupMap::IS_BUYER},
                              {"maxLevel", Context::userModel().getMaxCompletedLevel()},
                              {"platform", core::DisplayUtil::getPlatform()}}));
}

void NotificationsController::initLocalNotifications() {
  if (!machine().extensions) return;
  LocalNotifications& notifications = *machine().extensions->notifications;
  if (!notifications.supported()) return;
  notifications.setUp(std::string(LOCAL_CHANNEL), "Mossquill N Channel");
  checkPermission(notifications);
}

}  // namespace game
