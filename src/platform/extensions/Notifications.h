#pragma once

#include "platform/extensions/Extension.h"

namespace platform {

// What both kinds of notifications share: may the game send them? Switch: off, granted, undecided, refused.
class Notifications : public Extension {
 public:
  enum class Permission { granted, undecided, refused };
  static constexpr EventType<> PERMISSION_CHANGED{"permissionChanged"};

  using Extension::Extension;
  virtual Permission permission() const {
    return setting == "granted"   ? Permission::granted
           : setting == "refused" ? Permission::refused
                                  : Permission::undecided;
  }
  virtual void askPermission() {  // the stand-in's player says yes
    record("askPermission");
    if (supported() && permission() == Permission::undecided) setting = "granted", later(PERMISSION_CHANGED);
  }
  virtual void registerDevice() { record("registerDevice"); }
  virtual bool canOpenSettings() const { return supported(); }
  virtual void openSettings() { record("openSettings"); }
};

// Sent by a server.
class PushNotifications : public Notifications {
 public:
  using Notifications::Notifications;
  virtual bool supportsProvider(const std::string& name) const { return supported() && name == "onesignal"; }
  virtual void setUp(const std::string& applicationId, const std::string& channelId,
                     const std::string& channelName) {
    record("setUp", Value::list({applicationId, channelId, channelName}));
  }
  virtual bool canSendTags() const { return supported(); }
  virtual void sendTags(const Value& tags) { record("sendTags", tags); }
};

// Planned by the game itself.
class LocalNotifications : public Notifications {
 public:
  struct Notice {
    int id = 0;
    std::string alert, title, body, icon;
    double delay = 0;  // seconds
    std::string channel;
  };

  using Notifications::Notifications;
  virtual void setUp(const std::string& channelId, const std::string& channelName) {
    record("setUp", Value::list({channelId, channelName}));
  }
  virtual void schedule(const Notice& notice) {
    record("schedule", Value::list({notice.id, notice.title, notice.body, notice.delay, notice.channel}));
  }
  virtual void cancel(int id) { record("cancel", id); }
};

}  // namespace platform
