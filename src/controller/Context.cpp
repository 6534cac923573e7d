#include "controller/Context.h"

#include <algorithm>
#include <cassert>
#include <cctype>

#include "controller/CallsMap.h"
#include "controller/GameApp.h"
#include "controller/GameBase.h"
#include "controller/InjectorMap.h"
#include "controller/MobileCallsMap.h"
#include "controller/MobileLoadController.h"
#include "controller/SetupMap.h"
#include "controller/StatsController.h"
#include "core/utils/DisplayUtil.h"
#include "events/TutorialEvent.h"
#include "model/UserModel.h"
#include "platform/Machine.h"
#include "platform/device/Window.h"
#include "platform/extensions/Extensions.h"

using namespace platform;

namespace game {
namespace {

GameApp* app = nullptr;
std::unique_ptr<InjectorMap> injector;
std::shared_ptr<SetupMap> setup;
std::shared_ptr<CallsMap> calls;
Value configuration;
std::string_view environment = Context::WEB_ENVIRONMENT;

template <class T>
T& existing(T* object) {
  assert(object && "asked for before the game stands");
  return *object;
}

}  // namespace

void Context::create(GameApp& root) {
  app = &root;
  injector = std::make_unique<InjectorMap>(root);
  injector->mapCore();
  injector->mapModel();
  setup = make<SetupMap>();
}

void Context::end() {
  setup = nullptr;
  calls = nullptr;
  injector = nullptr;
  configuration = {};
  app = nullptr;
}

void Context::registerEnvironment(std::string_view value) { environment = value; }
void Context::registerCallsMap(std::shared_ptr<CallsMap> value) { calls = std::move(value); }
void Context::registerConfig(const Value& value) { configuration = value; }
bool Context::hasInstance() { return app != nullptr; }

GameApp& Context::root() { return existing(app); }
Stage& Context::stage() { return existing(root().stage()); }
WindowStage& Context::nativeStage() { return root().nativeStage; }
GameBase* Context::nativeRoot() { return GameBase::inst; }
Dispatcher* Context::dispatcher() { return app; }

core::AssetsManager& Context::assetsManager() { return *injector->assetsManager; }
core::LayersManager& Context::layersManager() { return *injector->layersManager; }
core::ScreensManager& Context::screensManager() { return *injector->screensManager; }
core::PopUpManager& Context::popUpManager() { return *injector->popUpManager; }
core::StorageManager& Context::storageManager() { return *injector->storageManager; }
core::MobileGDStorageManager& Context::storageGDManager() { return *injector->storageGDManager; }
core::AnimationsManager& Context::animationsManager() { return *injector->animationsManager; }
core::SoundsManager& Context::soundsManager() { return *injector->soundsManager; }
core::LangManager& Context::langManager() { return *injector->langManager; }
core::LogManager& Context::logManager() { return *injector->logManager; }
core::ServerQueue& Context::serverQueue() { return *injector->serverQueue; }

LoadController& Context::loadController() { return *injector->loadController; }
MobileLoadController* Context::mobileLoadController() {
  return isMobile() ? static_cast<MobileLoadController*>(injector->loadController.get()) : nullptr;
}
EventsMap& Context::eventsMap() { return *injector->eventsMap; }
SoundsMap& Context::soundsMap() { return *injector->soundsMap; }
SetupMap& Context::setupMap() { return existing(setup.get()); }
CallsMap& Context::callsMap() { return existing(calls.get()); }
MobileCallsMap* Context::mobileCallsMap() {
  return isMobile() ? static_cast<MobileCallsMap*>(calls.get()) : nullptr;
}
StatsController& Context::statsController() { return *injector->statsController; }

TournamentSystem& Context::tourneySystem() { return *injector->tourneySystem; }
UserModel& Context::userModel() { return *injector->userModel; }
FriendsModel& Context::friendsModel() { return *injector->friendsModel; }
HelpersModel& Context::helpersModel() { return *injector->helpersModel; }
LivesModel& Context::livesModel() { return *injector->livesModel; }
LevelsModel& Context::levelsModel() { return *injector->levelsModel; }
GameModel& Context::gameModel() { return *injector->gameModel; }
ProfileModel& Context::profileModel() { return *injector->profileModel; }
DailyBonusModel& Context::dailyBonusModel() { return *injector->dailyBonusModel; }
TutorialsModel& Context::tutorialsModel() { return *injector->tutorialsModel; }
ProductsModel& Context::productsModel() { return *injector->productsModel; }
EndGameLoopModel& Context::endGameLoopModel() { return *injector->endGameLoopModel; }
AdManager& Context::adManager() { return *injector->adManager; }

const Value& Context::config() { return configuration; }
const Value& Context::launchParameters() {
  static const Value none = Value::map();
  return app ? app->nativeStage.launchParameters() : none;
}

bool Context::isMobile() { return environment == MOBILE_ENVIRONMENT; }

bool Context::isLandscape() {
  Point window = machine().window->size();
  return !isMobile() || window.x >= window.y;
}

bool Context::isOnline() {
  if (!isMobile() || SetupMap::MOBILE_SIMULATOR_TESTING || !machine().extensions) return true;
  const Reachability& network = *machine().extensions->network;
  return !network.supported() || network.reachable();
}

bool Context::isPhone() {
  Point size = machine().window->fullScreenSize();
  return core::DisplayUtil::getMobileDeviceType(size.x, size.y) == core::DisplayUtil::PHONE;
}

bool Context::isUnidentified() { return userModel().userId() == UNIDENTIFIED_ACCOUNT; }

// Also after a restart, before the server was asked again.
bool Context::isRegisteredGuest() {
  if (!isMobile()) return false;
  if (guestFlag) return true;
  std::string name =
      storageManager().userData()["userData"]["username"].text().substr(0, REGISTERED_GUEST_PREFIX.size());
  std::ranges::transform(name, name.begin(), [](unsigned char letter) { return char(std::tolower(letter)); });
  return name == REGISTERED_GUEST_PREFIX;
}

bool Context::isFBConnected() { return isOnline() && !userModel().token().empty(); }

bool Context::fullscreen() { return machine().window->fullScreen(); }
void Context::fullscreen(bool on) {
  machine().window->fullScreen(on);
  if (app) app->send(TutorialEvent::CLOSE_TUTORIAL);
}

}  // namespace game
