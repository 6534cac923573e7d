#include "main/DirectApp.h"

#include "controller/Context.h"
#include "core/managers/ScreensManager.h"
#include "core/utils/ObjectUtil.h"
#include "events/UserEvent.h"
#include "main/Widgets.h"

using namespace platform;

namespace game {

void DirectApp::made() {
  GameApp::made();
  on<&DirectApp::onUserLoaded>(UserEvent::USER_LOADED, *this);
}

void DirectApp::onUserLoaded() {
  off<&DirectApp::onUserLoaded>(UserEvent::USER_LOADED, *this);
  Context::screensManager().registerScreen("widgets", make<Widgets>());
  const Value& options = nativeStage.launchParameters();
  Value level =
      Value::map({{"level", core::ObjectUtil::toInt(options["level"], 1)}, {"boosters", Value::list()}});
  std::string name = options["screen"].text();
  Context::screensManager().push(Context::screensManager().hasScreen(name) ? name : name + "Screen", level);
}

}  // namespace game
