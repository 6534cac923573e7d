#pragma once

#include <memory>
#include <string_view>

namespace platform {
class Dispatcher;
class Stage;
class Value;
class WindowStage;
}  // namespace platform

namespace core {
class AnimationsManager;
class AssetsManager;
class LangManager;
class LayersManager;
class LogManager;
class MobileGDStorageManager;
class PopUpManager;
class ScreensManager;
class ServerQueue;
class SoundsManager;
class StorageManager;
}  // namespace core

namespace game {

class AdManager;
class CallsMap;
class DailyBonusModel;
class EndGameLoopModel;
class EventsMap;
class FriendsModel;
class GameApp;
class GameBase;
class GameModel;
class HelpersModel;
class LevelsModel;
class LivesModel;
class LoadController;
class MobileCallsMap;
class MobileLoadController;
class ProductsModel;
class ProfileModel;
class SetupMap;
class SoundsMap;
class StatsController;
class TournamentSystem;
class TutorialsModel;
class UserModel;

// The one place where every part of the game finds the others. It includes nothing of the house, so that
// everybody may include it. What it hands out may be asked for once the game stands (`hasInstance`); before
// that only what is marked "early" answers.
class Context {
 public:
  static constexpr std::string_view WEB_ENVIRONMENT = "webEnvironment";
  static constexpr std::string_view MOBILE_ENVIRONMENT = "mobileEnvironment";
  static constexpr std::string_view UNIDENTIFIED_ACCOUNT = "unidentified";
  static constexpr std::string_view REGISTERED_GUEST_PREFIX = "guest_";

  // Wiring. `create` brings every manager and model to life; `end` takes them all away again.
  static void create(GameApp& root);
  static void end();
  static void registerEnvironment(std::string_view value);  // early
  static void registerCallsMap(std::shared_ptr<CallsMap> value);
  static void registerConfig(const platform::Value& value);
  static bool hasInstance();

  // Display.
  static GameApp& root();
  static platform::Stage& stage();
  static platform::WindowStage& nativeStage();
  static GameBase* nativeRoot();  // early; the frame round the game, null without one
  static platform::Dispatcher*
  dispatcher();  // early; the root, for the game's events; null while there is none

  // Core managers.
  static core::AssetsManager& assetsManager();
  static core::LayersManager& layersManager();
  static core::ScreensManager& screensManager();
  static core::PopUpManager& popUpManager();
  static core::StorageManager& storageManager();
  static core::MobileGDStorageManager& storageGDManager();  // phone only
  static core::AnimationsManager& animationsManager();
  static core::SoundsManager& soundsManager();
  static core::LangManager& langManager();
  static core::LogManager& logManager();
  static core::ServerQueue& serverQueue();

  // Shell.
  static LoadController& loadController();
  static MobileLoadController* mobileLoadController();  // null on the web
  static EventsMap& eventsMap();
  static SoundsMap& soundsMap();
  static SetupMap& setupMap();
  static CallsMap& callsMap();
  static MobileCallsMap* mobileCallsMap();  // null on the web
  static StatsController& statsController();

  // Game.
  static TournamentSystem& tourneySystem();
  static UserModel& userModel();
  static FriendsModel& friendsModel();
  static HelpersModel& helpersModel();
  static LivesModel& livesModel();
  static LevelsModel& levelsModel();
  static GameModel& gameModel();
  static ProfileModel& profileModel();
  static DailyBonusModel& dailyBonusModel();
  static TutorialsModel& tutorialsModel();
  static ProductsModel& productsModel();
  static EndGameLoopModel& endGameLoopModel();
  static AdManager& adManager();

  static const platform::Value& config();  // the tuning table; undefined until the game data is read
  static const platform::Value& launchParameters();  // the hosting page's, else an empty map

  // Flags.
  static bool isMobile();     // early
  static bool isLandscape();  // early; always on the web
  static bool isOnline();     // early
  static bool isPhone();      // early; else a tablet
  static bool isUnidentified();
  static bool isRegisteredGuest();
  static bool isFBConnected();
  static bool fullscreen();  // early
  static void fullscreen(bool on);

  inline static bool guestFlag = false;  // the server was last asked for a guest's account
};

}  // namespace game
