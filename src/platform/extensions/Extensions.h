#pragma once

#include "platform/extensions/Adverts.h"
#include "platform/extensions/AppleSignIn.h"
#include "platform/extensions/Notifications.h"
#include "platform/extensions/SocialNetwork.h"

namespace platform {

// Asks the player to rate the game. Switch: off, on.
class Rating : public Extension {
 public:
  using Extension::Extension;
  virtual void setStore(const std::string& id) { record("setStore", id); }
  virtual void show() { record("show"); }
};

// Tells where installs come from. Switch: off, record, fail.
class InstallTracker : public Extension {
 public:
  using Extension::Extension;
  virtual void configure(const std::string& iosId, const std::string& androidId) {
    record("configure", Value::list({iosId, androidId}));
  }
  virtual std::string deviceId() const { return {}; }
  virtual void track(const std::string& name, const std::string& text) { record(name, text); }
};

// Whether there is a way to the servers. Switch: off (unknown), yes, no.
class Reachability : public Extension {
 public:
  static constexpr EventType<> CHANGED{"reachabilityChanged"};
  using Extension::Extension;
  virtual bool reachable() const { return setting != "no"; }
  void change(bool reachable) { setting = reachable ? "yes" : "no", later(CHANGED); }
};

// The phone's screen round the game. Switch: off, on.
class DisplayMode : public Extension {
 public:
  using Extension::Extension;
  virtual void immersive() { record("immersive"); }  // full screen, beside the cut-out
  virtual void hideStatusBar() { record("hideStatusBar"); }
};

// All services of the phone. The switches are texts by name, as `--social ok` or a page's parameters give
// them.
struct Extensions {
  explicit Extensions(const Value& switches = {});
  ~Extensions();

  std::shared_ptr<SocialNetwork> social;
  std::shared_ptr<AppleSignIn> apple;
  std::shared_ptr<PushNotifications> push;
  std::shared_ptr<LocalNotifications> notifications;
  std::shared_ptr<Adverts> adverts;
  std::shared_ptr<Rating> rating;
  std::shared_ptr<InstallTracker> tracker;
  std::shared_ptr<Reachability> network;
  std::shared_ptr<DisplayMode> display;
};

}  // namespace platform
