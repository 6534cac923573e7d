#pragma once

#include <memory>

#include "core/managers/AnimationsManager.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayersManager.h"
#include "core/managers/LogManager.h"
#include "core/managers/MobileGDStorageManager.h"
#include "core/managers/PopUpManager.h"
#include "core/managers/ScreensManager.h"
#include "core/managers/SoundsManager.h"
#include "core/managers/StorageManager.h"
#include "core/service/ServerQueue.h"

namespace game {

class AdManager;
class AppleSignInManager;
class DailyBonusModel;
class EndGameLoopModel;
class EventsMap;
class FriendsModel;
class GameApp;
class GameModel;
class HelpersModel;
class LevelsModel;
class LivesModel;
class LoadController;
class ProductsModel;
class ProfileModel;
class SoundsMap;
class StatsController;
class TournamentSystem;
class TutorialsModel;
class UserModel;

// Makes and holds the one instance of each manager and model, in the order in which they may use each other.
struct InjectorMap {
  explicit InjectorMap(GameApp& root);
  ~InjectorMap();  // in the opposite order

  void mapCore();
  void mapModel();

  GameApp& root;
  std::shared_ptr<core::AssetsManager> assetsManager;
  std::unique_ptr<core::LayersManager> layersManager;
  std::shared_ptr<core::ScreensManager> screensManager;
  std::shared_ptr<core::PopUpManager> popUpManager;
  std::unique_ptr<core::StorageManager> storageManager;
  std::unique_ptr<core::MobileGDStorageManager> storageGDManager;  // phone only
  std::shared_ptr<core::AnimationsManager> animationsManager;
  std::shared_ptr<core::SoundsManager> soundsManager;
  std::shared_ptr<core::LangManager> langManager;
  std::shared_ptr<core::LogManager> logManager;
  std::shared_ptr<TournamentSystem> tourneySystem;
  std::shared_ptr<EventsMap> eventsMap;
  std::shared_ptr<SoundsMap> soundsMap;
  std::shared_ptr<core::ServerQueue> serverQueue;
  std::shared_ptr<LoadController> loadController;
  std::shared_ptr<AdManager> adManager;
  std::shared_ptr<AppleSignInManager> appleSignInManager;

  std::shared_ptr<UserModel> userModel;
  std::shared_ptr<FriendsModel> friendsModel;
  std::shared_ptr<HelpersModel> helpersModel;
  std::shared_ptr<LivesModel> livesModel;
  std::shared_ptr<LevelsModel> levelsModel;
  std::shared_ptr<GameModel> gameModel;
  std::shared_ptr<ProfileModel> profileModel;
  std::shared_ptr<DailyBonusModel> dailyBonusModel;
  std::shared_ptr<TutorialsModel> tutorialsModel;
  std::shared_ptr<ProductsModel> productsModel;
  std::shared_ptr<EndGameLoopModel> endGameLoopModel;
  std::shared_ptr<StatsController> statsController;
};

}  // namespace game
