#pragma once

#include <map>
#include <string>
#include <vector>

#include "platform/base/Owner.h"

namespace core {
struct AtlasRecord;
struct ClipRecord;
}  // namespace core

namespace platform {
class AssetStore;
class Container;
struct Region;
struct Point;
}  // namespace platform

namespace game {

// The game's settings: plain values, read by name at the moment of use. They change by assignment only, in
// this order: the defaults here, the platform's detection, the values that the one instance applies when it
// is made, then launch parameters, the configuration file, the server's first reply and the game data.
// Addresses, keys and ids are left empty: whoever runs a server fills them in, by `configure`.
class SetupMap : public platform::Owner {
 public:
  using Value = platform::Value;
  using Atlases = std::vector<core::AtlasRecord>;

  static void configure(const Value& settings);  // a map by the names below

  // Versions, names and files.
  inline static const std::string BUILD_VERSION = "v16.0.20";
  inline static const std::string VERSION = "v16.0";  // compared with what the server wants
  inline static std::string MIN_REQUIRED_VERSION, RECOMMENDED_VERSION;
  inline static platform::Value NOTIFICATION;  // a message of the server's, shown once
  inline static const std::string GAME_NAME = "mossquill";
  inline static const std::string GAME_NAME_FOR_FUNNEL = "mossquilltour";
  inline static const std::string STORAGE_NAME = "com.zarneth.mossquillSO";
  inline static const std::string STORAGE_GD_NAME = "com.zarneth.mossquillGDSO";
  inline static const std::string configFile = "/assets/config.json";
  inline static const std::string DEFAULT_LOCALE = "en";

  // Stage, frame rate and application life.
  static constexpr int STAGE_WIDTH_MOBILE_PORTRAIT = 768, STAGE_HEIGHT_MOBILE_LANDSCAPE = 768;
  static constexpr int STAGE_WIDTH_WEB = 760, STAGE_HEIGHT_WEB = 700;
  static constexpr int FPS = 60;
  static constexpr bool IS_DYNAMIC_FPS = true;        // half the rate on calm screens
  static constexpr int MAX_APP_SUSPENDED_TIME = 600;  // seconds
  static constexpr bool SHOW_FPS = false;

  // Platform and build.
  inline static std::string PLATFORM = "OtherOS";  // "iOS", "Amazon", "Android", "FB"
  static constexpr bool IS_PRODUCTION = true;      // false: developer keys
  inline static bool MOBILE_SIMULATOR_TESTING = false;
  inline static bool SKIP_MAC_SENDING = false;
  inline static bool OPTIMIZE_LOADING_TIME = true;  // compressed game data and ready-made textures
  inline static bool RESET_CACHE = false;
  static constexpr bool LOG_ERRORS_REMOTELY = false;
  inline static bool AUTO_WIN_EVERY_LEVEL = false;
  inline static bool ALL_ANIMALS = false, ALL_HELPERS = false;
  static constexpr bool SHOW_LEVEL_INTRO = false;

  // Server, statistics and social network.
  inline static std::string API_PATH;
  inline static std::string API_HOST, TOURNAMENT_HOST, LEADERBOARD_HOST;  // the phone's, by its build
  inline static std::string SECRET_KEY;  // signs requests: 32 hexadecimal digits
  inline static std::string DEBUG_HASH;  // sent in place of a signature when USE_DEBUG_HASH is on
  inline static bool USE_DEBUG_HASH = false;
  static constexpr bool SEND_STATS = true, SEND_LB_STATS = true;
  inline static std::string FACEBOOK_APP_ID;
  inline static const std::vector<std::string> FACEBOOK_PERMISSIONS_FB = {"public_profile", "email",
                                                                          "user_friends"};
  inline static std::string APPLE_APP_ID, PACKAGE_ID, ATTRIBUTION_IOS_ID, ATTRIBUTION_ANDROID_ID;
  inline static std::string CONTACT_US_MAIL;
  inline static bool SELECT_ALL_FRIENDS = false;
  inline static bool FIRST_RUN = false;

  // Tournaments, which are on the phone build only.
  inline static bool TOURNAMENT_MODE = true, TL_SHOW_ICON = false;
  static constexpr int TOURNAMENT_ROUNDS = 3;
  static constexpr int TOURNAMENT_KICKOFF_TIME = 180000;  // milliseconds
  inline static bool ALLOW_TQA = false;
  inline static bool SEND_T_GAMEPLAY = false, RECORDING_GAME = false;

  // Daily bonus and offers.
  inline static bool TOGGLE_DAILY_BONUS = false;
  inline static bool IS_BUYER = false, DEAL_ALLOWED = false, SHOW_DEAL_POPUP = false;
  inline static int FACEBOOK_SALE_MODE = 0;  // 1 to 4: a coin sale runs

  // Difficulty steering.
  inline static bool ACTIVE_RIG_SYSTEM = true, DEBUG_RIG_SYSTEM = true;

  // Asset formats and names.
  inline static const std::string DEFAULT_ATLASES_FORMAT = "webp", MAP_ATLASES_FORMAT = "jpg";
  static constexpr int GAME_BACKGROUNDS_NO = 31;
  inline static const std::string GAME_BACKGROUNDS_FORMAT = "jpg", START_TEXTURE_NAME = "startBackground",
                                  START_TEXTURE_FORMAT = "jpg";
  static const std::map<std::string, std::vector<std::string>> ATLASES;

  // Files that are there before anything is loaded.
  inline static const std::string Preloading = "/assets/embed/preloader.png";
  inline static const std::string SplashScreen = "/assets/embed/splash.png";
  inline static const std::string LeftSideBar = "/assets/embed/leftSideBar.jpg",
                                  RightSideBar = "/assets/embed/rightSideBar.jpg";
  inline static const std::string starPex = "/assets/embed/starPex.json",
                                  starMeterPex = "/assets/embed/starMeterPex.json";
  inline static const std::string endPanelPassPex = "/assets/embed/endPanelPassPex.json";
  inline static const std::string currentLevelMarkerPex = "/assets/embed/currentLevelMarkerPex.json";
  inline static const std::string MergeProBitmap = "/assets/embed/MergeProBitmap";  // with 1 to 4 and .fnt
  inline static const std::string MergeProBold = "/assets/embed/font";              // with .fnt and .tex
  inline static const std::string FirstLetters = "/assets/embed/firstFont";         // for the page's start

  // Where the game's files lie.
  static std::string dataFile();
  static std::string graphicsRoot();
  static Atlases prepareAtlases(const std::vector<std::string>& names,
                                const std::string& format = DEFAULT_ATLASES_FORMAT,
                                const std::string& suffix = {});
  static Atlases startupAtlases(), firstGameAtlases(), commonAtlases(), gameAnimAtlases(), gameAtlases(),
      mapAtlases(), questAtlases(), storyAtlases();
  static Atlases mapSlices(), qmapSlices();  // by number; quests count theirs from 1
  static const std::vector<std::string>& storyPages() { return ATLASES.at("storyPages"); }
  static std::string getStoryPage(const std::string& page);
  static std::string getStartBackground();
  static std::string getGameBackground(int number);
  static std::string getLevelPicture(const std::string& name);  // of the start panel: region, boss or quest
  static std::vector<std::string> gameBackgrounds();
  static std::vector<core::ClipRecord> nativeAnimations();
  static std::string levelIntroAnimation();

  // Pictures of others' buttons, which only their owners may hand out: they come from the asset server, and
  // the pack has its own for when there is none.
  void addFBLogo(platform::Container& container, platform::Point size, platform::Point position);
  void addAppleButton(platform::Container& container, platform::Point size, platform::Point position);

  // From its description, which is loaded, and its page.
  static void addFont(const platform::AssetStore& store, const std::string& file,
                      const platform::Region& page);

  // What becomes possible once these are loaded. Harmless when repeated or early.
  void onCommonAtlasLoaded();
  void onQuestAtlasesLoaded();
  void onGameDataLoaded(const Value& gameData);

 protected:
  void made() override;  // the values for the start

 private:
  static void startFramework();
  static void loadFirstData();
  void onTexturesRestored();
};

// The login of the desktop simulator's test account.
struct DebugData {
  inline static std::string FBID, TOKEN;
};

}  // namespace game
