#include "controller/PombleMobile.h"

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "controller/LoadController.h"
#include "controller/SetupMap.h"
#include "core/managers/PopUpManager.h"
#include "core/managers/ScreensManager.h"
#include "core/managers/SoundsManager.h"
#include "core/service/ServerQueue.h"
#include "core/utils/AlignUtil.h"
#include "core/utils/DisplayUtil.h"
#include "events/UserEvent.h"
#include "model/UserModel.h"
#include "platform/Machine.h"
#include "platform/extensions/Extensions.h"
#include "view/friends/GiftsPanel.h"
#include "view/map/MapScreen.h"

using namespace core;
using namespace platform;

namespace game {

void PombleMobile::prepare() {
  Context::registerEnvironment(Context::MOBILE_ENVIRONMENT);
  _stage.colour = 0;
  startExtensions();
  machine().extensions->network->on<&PombleMobile::onNetworkChanged>(Reachability::CHANGED, *this);
  _stage.on<&PombleMobile::onActivate>(WindowEvent::ACTIVATED, *this);
  _stage.on<&PombleMobile::onDeactivate>(WindowEvent::DEACTIVATED, *this);
  _stage.on<&PombleMobile::onExit>(WindowEvent::EXITING, *this);
}

void PombleMobile::startExtensions() {
  Extensions& phone = *machine().extensions;
  if (phone.display->supported()) phone.display->immersive(), phone.display->hideStatusBar();
  if (machine().device.hasRecord) {
    std::string maker = DisplayUtil::getMobileDeviceInfo().manufacturer;
    SetupMap::PLATFORM = maker == DisplayUtil::APPLE_SYSTEM    ? DisplayUtil::IOS_SYSTEM
                         : maker == DisplayUtil::AMAZON_SYSTEM ? DisplayUtil::AMAZON_SYSTEM
                                                               : DisplayUtil::ANDROID_SYSTEM;
  }
  bool isApple = SetupMap::PLATFORM == DisplayUtil::IOS_SYSTEM;
  if (phone.rating->supported())
    phone.rating->setStore(isApple ? SetupMap::APPLE_APP_ID : SetupMap::PACKAGE_ID);
  if (phone.tracker->supported() && SetupMap::PLATFORM != DisplayUtil::OTHER_SYSTEM)
    phone.tracker->configure(SetupMap::ATTRIBUTION_IOS_ID, SetupMap::ATTRIBUTION_ANDROID_ID);
}

void PombleMobile::onResize() {
  Point screen = machine().window->fullScreenSize();
  int shorter = std::max(1, int(std::min(screen.x, screen.y))), longer = int(std::max(screen.x, screen.y));
  if (_stage.stageWidth >= _stage.stageHeight) {
    int height = SetupMap::STAGE_HEIGHT_MOBILE_LANDSCAPE;
    fitEngine({0, 0, longer, shorter}, height * longer / shorter, height);
  } else {
    int width = SetupMap::STAGE_WIDTH_MOBILE_PORTRAIT;
    fitEngine({0, 0, shorter, longer}, width, width * longer / shorter);
  }
  // Android phones lose their textures when they are turned. The game is hidden until it has them back.
  if (DisplayUtil::getPlatform() == DisplayUtil::ANDROID_SYSTEM && _engine->root())
    _engine->root()->visible(false);
  else if (Context::hasInstance())
    Context::root().send(ScreenEvent::RESIZE);
  showPreloading();
}

void PombleMobile::showPreloading() {
  if (!_preloadingNeeded) return;
  if (!_preloading) _preloading = _stage.add(make<Image>(embedded(SetupMap::SplashScreen)));
  const Viewport& viewport = _engine->stage().viewport;
  Rect screen{0, 0, double(viewport.width), double(viewport.height)};
  AlignUtil::fit(screen, *_preloading, false, 1, true);
}

void PombleMobile::onNetworkChanged() {
  if (!Context::hasInstance()) return;
  bool reachable = machine().extensions->network->reachable();
  if (Context::screensManager().currentScreenName() == GameApp::MAP_SCREEN) {
    Context::root().mapScreen().updateButtons();
    auto* gifts = Context::popUpManager().getPanel<GiftsPanel>();
    if (!reachable && gifts) gifts->close();
  }
  if (!reachable || Context::isUnidentified()) return;
  Context::serverQueue().executeCalls();
  if (Context::isFBConnected() && !Context::loadController().FBDataLoaded())
    Context::loadController().loadFBData();
}

void PombleMobile::onDeactivate() {
  _deactivationTime = machine().clock.milliseconds();
  _engine->stop(true);
  if (Context::hasInstance()) {
    Context::soundsManager().muteSound(true);
    Context::userModel().stopActiveTimer();
  }
  machine().clock.cancel(_exitTimeout);
  _exitTimeout = machine().clock.after(SetupMap::MAX_APP_SUSPENDED_TIME, {*this, [this] { exit(); }});
}

void PombleMobile::onActivate() {
  machine().clock.cancel(_exitTimeout);
  _engine->start();
  if (!Context::hasInstance()) return;
  Context::soundsManager().muteSound(false);
  Context::root().send(UserEvent::APP_REACTIVATE_TIME,
                       {.time = machine().clock.milliseconds() - _deactivationTime});
}

void PombleMobile::onExit() { _engine->stop(); }

}  // namespace game
