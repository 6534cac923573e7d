#include "platform/extensions/Extensions.h"

namespace platform {

Extensions::Extensions(const Value& switches) {
  auto setting = [&](const char* name) { return switches[name].text("off"); };
  social = make<SocialNetwork>(setting("social"));
  if (switches.has("account")) social->account.userId = switches["account"].text();
  apple = make<AppleSignIn>(setting("apple"));
  push = make<PushNotifications>(setting("notify"));
  notifications = make<LocalNotifications>(setting("notify"));
  adverts = make<Adverts>(setting("ads"));
  rating = make<Rating>(setting("rating"));
  tracker = make<InstallTracker>(setting("tracker"));
  network = make<Reachability>(setting("online"));
  display = make<DisplayMode>(setting("display"));
}

Extensions::~Extensions() {
  for (Extension* each : std::initializer_list<Extension*>{social.get(), apple.get(), push.get(),
                                                           notifications.get(), adverts.get(), rating.get(),
                                                           tracker.get(), network.get(), display.get()})
    each->dispose();
}

}  // namespace platform
