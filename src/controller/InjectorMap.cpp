#include "controller/InjectorMap.h"

#include "ads/AdManager.h"
#include "controller/Context.h"
#include "controller/EventsMap.h"
#include "controller/GameApp.h"
#include "controller/MobileLoadController.h"
#include "controller/SetupMap.h"
#include "controller/SoundsMap.h"
#include "controller/StatsController.h"
#include "controller/applesign/AppleSignInManager.h"
#include "core/managers/TabFile.h"
#include "model/DailyBonusModel.h"
#include "model/EndGameLoopModel.h"
#include "model/FriendsModel.h"
#include "model/GameModel.h"
#include "model/HelpersModel.h"
#include "model/LevelsModel.h"
#include "model/LivesModel.h"
#include "model/ProductsModel.h"
#include "model/ProfileModel.h"
#include "model/TournamentSystem.h"
#include "model/TutorialsModel.h"
#include "model/UserModel.h"

using namespace core;
using platform::make;

namespace game {
namespace {

// Calls to the server wait while nobody is known, a guest is being signed in, or the network is away.
bool isServerDisabled() {
  bool isChanging = Context::userModel().userId() != Context::storageManager().activeUser();
  return Context::isUnidentified() || isChanging || !Context::isOnline();
}

}  // namespace

InjectorMap::InjectorMap(GameApp& root) : root(root) {}
InjectorMap::~InjectorMap() = default;

void InjectorMap::mapCore() {
  assetsManager = make<AssetsManager>(root.nativeStage);
  layersManager = std::make_unique<LayersManager>(root);
  screensManager = make<ScreensManager>(*layersManager, LayersManager::SCREENS_LAYER);
  popUpManager = make<PopUpManager>(*layersManager, LayersManager::PANELS_LAYER, Context::isMobile());
  storageManager = std::make_unique<StorageManager>(
      Context::isMobile() ? SetupMap::STORAGE_NAME : openTabFile(SetupMap::STORAGE_NAME));
  if (Context::isMobile())
    storageGDManager = std::make_unique<MobileGDStorageManager>(SetupMap::STORAGE_GD_NAME);
  animationsManager = make<AnimationsManager>(root.nativeStage, *assetsManager);
  soundsManager = make<SoundsManager>();
  langManager = make<LangManager>(SetupMap::DEFAULT_LOCALE);
  logManager = make<LogManager>();
  tourneySystem = make<TournamentSystem>();
  eventsMap = make<EventsMap>(root);
  soundsMap = make<SoundsMap>();
  serverQueue = make<ServerQueue>(*storageManager, isServerDisabled);
  loadController = Context::isMobile() ? make<MobileLoadController>() : make<LoadController>();
  adManager = make<AdManager>();
  appleSignInManager = make<AppleSignInManager>();
}

void InjectorMap::mapModel() {
  userModel = make<UserModel>();
  friendsModel = make<FriendsModel>();
  helpersModel = make<HelpersModel>();
  livesModel = make<LivesModel>();
  levelsModel = make<LevelsModel>();
  gameModel = make<GameModel>();
  profileModel = make<ProfileModel>();
  dailyBonusModel = make<DailyBonusModel>();
  tutorialsModel = make<TutorialsModel>();
  productsModel = make<ProductsModel>();
  endGameLoopModel = make<EndGameLoopModel>();
  statsController = make<StatsController>();
}

}  // namespace game
