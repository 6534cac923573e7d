#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "controller/GameApp.h"
#include "controller/LoadController.h"
#include "controller/MobileCallsMap.h"
#include "controller/SetupMap.h"
#include "core/managers/AnimationsManager.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/CustomCursor.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayersManager.h"
#include "core/managers/LayoutManager.h"
#include "core/managers/PopUpManager.h"
#include "core/managers/ScreensManager.h"
#include "core/managers/SoundsManager.h"
#include "core/service/RemoteService.h"
#include "core/service/ServerQueue.h"
#include "core/ui/Button.h"
#include "core/ui/ToolTip.h"
#include "core/utils/DisplayUtil.h"
#include "core/utils/LogUtil.h"
#include "platform/Machine.h"
#include "platform/assets/FileBytes.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/device/Window.h"
#include "view/app/SettingsPanel2.h"
#include "view/duels/TournamentSecondChancePanel.h"
#include "view/game/elements/Gem.h"
#include "view/level/GameScreen.h"
#include "view/level/OutOfMovesAlert.h"

using namespace core;
using namespace platform;

// The start: what other classes' settings depend on, be it the build, the device or other objects. All other
// values stand at their declaration.
namespace game {
void SetupMap::made() {
  Owner::made();
  bool isMobile = Context::isMobile();
  machine().window->frameRate = FPS / 2;  // calm until the first screen asks for more
  LogUtil::ENABLE_CHROME_CONSOLE_LOGGING = !isMobile;
  Context::registerCallsMap(isMobile ? make<MobileCallsMap>() : make<CallsMap>());
  Context::assetsManager().on<&SetupMap::onTexturesRestored>(AssetsManager::TEXTURES_RESTORED, *this);
  if (!isMobile) Context::assetsManager().numConnections = 6;
  MOBILE_SIMULATOR_TESTING = DisplayUtil::getPlatform() == DisplayUtil::OTHER_SYSTEM;
  SKIP_MAC_SENDING = DisplayUtil::getPlatform() == DisplayUtil::IOS_SYSTEM;

  startFramework();
  TOURNAMENT_MODE = isMobile;
  GameScreen::ENABLE_COINS = GameScreen::ENABLE_AVATAR = !isMobile;
  SettingsPanel2::ENABLE_FULL_SCREEN = !isMobile;
  Gem::GEM_SLOT_SIZE = isMobile ? Point{84, 84} : Point{67, 67};
  loadFirstData();
}

// What the start screen shows, and enough to say that the game data can't be had.
void SetupMap::loadFirstData() {
  std::string file =
      std::string("./assets/embed/") + (Context::isMobile() ? "mobileData" : "webData") + ".json";
  auto bytes = FileBytes::map(file);
  auto data = bytes ? parseJson(bytes->text()) : Error{bytes.error()};
  if (!data) return log(Level::error, "start", data.error());
  Context::langManager().loadLangObjects((*data)["LOCALES"]);
  LayoutManager::LAYOUT_DATA = (*data)["LAYOUT"];
  for (const Value& skeleton : (*data)["ANIMATIONS"].items())
    Context::animationsManager().addSkeletonData(skeleton);
}

void SetupMap::startFramework() {
  bool isMobile = Context::isMobile();
  SoundsManager* sounds = &Context::soundsManager();
  Container* top = Context::layersManager().getLayer(LayersManager::TOP_LAYER);

  LoadController::LOADING_POLICY = isMobile ? LoadController::LOAD_AND_UNLOAD : LoadController::LAZY_LOADING;
  RemoteService::GLOBAL_ERROR_DISPATCHER = Context::dispatcher();
  RemoteService::GUEST_GETTER = Context::isRegisteredGuest;
  ServerQueue::MAX_RETRY_NO = isMobile ? 0 : 3;
  ServerQueue::SHOW_CALL_FAILED_ERROR = !isMobile;

  PopUpManager::SOUNDS_MANAGER = sounds;
  PopUpManager::ONLY_PANELS = {PanelClass::of<OutOfMovesAlert>(),
                               PanelClass::of<TournamentSecondChancePanel>()};

  Context::screensManager().mode(ScreensManager::DISPLAY_LIST_MODE);
  LayoutManager::DEFAULT_LAYOUT_SIZE = isMobile ? Point{1024, 768} : Point{760, 650};
  LayoutManager::DRAWN_UPRIGHT = isMobile;
  Button::DEFAULT_SOUNDS_MANAGER = sounds;
  ToolTip::DEFAULT_PARENT = top;
  CustomCursor::CURSORS_LAYER = isMobile ? nullptr : top;  // no finger carries it: it lies on a piece
}

}  // namespace game
