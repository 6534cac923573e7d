#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "controller/GameApp.h"
#include "controller/LoadController.h"
#include "controller/MobileCallsMap.h"
#include "controller/SetupMap.h"
#include "controller/SoundsMap.h"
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
#include "core/ui/LinearProgress.h"
#include "core/ui/ToolTip.h"
#include "core/ui/TouchSheet.h"
#include "core/ui/TweenedTextField.h"
#include "core/utils/AlignUtil.h"
#include "core/utils/DisplayUtil.h"
#include "core/utils/LogUtil.h"
#include "model/DailyBonusModel.h"
#include "model/PromotionModel.h"
#include "model/RigModel.h"
#include "model/TutorialsModel.h"
#include "model/UserModel.h"
#include "platform/Machine.h"
#include "platform/assets/FileBytes.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/device/Window.h"
#include "view/alerts/OutOfMovesAlert.h"
#include "view/components/BoostersSelector.h"
#include "view/components/Map3.h"
#include "view/game/Frame.h"
#include "view/game/elements/Gem.h"
#include "view/panels/LocalesPanel.h"
#include "view/panels/SettingsPanel2.h"
#include "view/panels/TournamentSecondChancePanel.h"
#include "view/screens/GameScreen.h"
#include "view/screens/MapScreen.h"

using namespace core;
using namespace platform;

// The values that the game starts with. Only here are the settings of other classes written.
namespace game {
namespace {

std::vector<std::string> numbered(const std::string& name, int first, int last) {
  std::vector<std::string> names;
  for (int i = first; i <= last; ++i) names.push_back(name + std::to_string(i));
  return names;
}

}  // namespace

void SetupMap::made() {
  Owner::made();
  bool isMobile = Context::isMobile();
  machine().window->frameRate = IS_DYNAMIC_FPS ? FPS : FPS / 2;  // calm until the first screen asks for more
  LogUtil::ENABLE_CHROME_CONSOLE_LOGGING = !isMobile;
  Context::registerCallsMap(isMobile ? make<MobileCallsMap>() : make<CallsMap>());
  Context::assetsManager().on<&SetupMap::onTexturesRestored>(AssetsManager::TEXTURES_RESTORED, *this);
  if (!isMobile) Context::assetsManager().numConnections = 6;
  MOBILE_SIMULATOR_TESTING = DisplayUtil::getPlatform() == DisplayUtil::OTHER_SYSTEM;
  SKIP_MAC_SENDING = DisplayUtil::getPlatform() == DisplayUtil::IOS_SYSTEM;

  startFramework();
  IS_DYNAMIC_FPS = TOURNAMENT_MODE = OPTIMIZE_LOADING_TIME = true;
  ALLOW_TQA = SHOW_FPS = SHOW_LEVEL_INTRO = ALL_ANIMALS = ALL_HELPERS = false;
  startGame();
  startMap();
  startAssets();
  loadFirstData();
}

// Enough to say that the game data can't be had.
void SetupMap::loadFirstData() {
  std::string file =
      std::string("./assets/embed/") + (Context::isMobile() ? "mobileData" : "webData") + ".json";
  auto bytes = FileBytes::map(file);
  auto data = bytes ? parseJson(bytes->text()) : Error{bytes.error()};
  if (!data) return log(Level::error, "start", data.error());
  Context::langManager().loadLangObjects((*data)["LOCALES"]);
  LayoutManager::LAYOUT_DATA = (*data)["LAYOUT"];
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

  PopUpManager::BACKGROUND_SCREEN_COLOR = 0;
  PopUpManager::BACKGROUND_SCREEN_ALPHA = 0.7;
  PopUpManager::SOUNDS_MANAGER = sounds;
  PopUpManager::PANEL_OPEN_SOUND = "openPanel";
  PopUpManager::PANEL_CLOSE_SOUND = "closePanel";
  PopUpManager::ONLY_PANELS = {PanelClass::of<OutOfMovesAlert>(),
                               PanelClass::of<TournamentSecondChancePanel>()};
  PopUpManager::TOOLTIPS_FOR_MOBILE = false;
  Context::screensManager().mode(ScreensManager::DISPLAY_LIST_MODE);

  LayoutManager::DEFAULT_LAYOUT_SIZE = isMobile ? Point{1024, 768} : Point{760, 650};
  Button::DEFAULT_SOUNDS_MANAGER = sounds;
  Button::DEFAULT_STYLE = TextStyle(Value::map({{"size", 14}}));
  ToolTip::DEFAULT_PARENT = CustomCursor::CURSORS_LAYER = top;
  ToolTip::DEFAULT_PADDING = 10;
  TweenedTextField::FIXED_TWEEN_DURATION = LinearProgress::TWEEN_DURATION = 0.7;
  AlignUtil::ROUND_COORDINATES = TouchSheet::ROUND_COORDINATES = true;
  TouchSheet::THROW_INERTIA_DELAY = 0.45;
  TouchSheet::MIN_DRAG_DISTANCE = 3;
  TouchSheet::MIN_THROW_DISTANCE = 5;
  SoundsMap::MUSIC_VOLUME = 0.5;
}

void SetupMap::startGame() {
  bool isMobile = Context::isMobile();
  TutorialsModel::TUTORIALS_ENABLED = true;
  TutorialsModel::TUTORIAL_LEVELS_RESTRICTED = {16, 13, 24, 20, 53, 33, 44};

  MapScreen::ENABLE_COINS = MapScreen::ENABLE_GIFTS = MapScreen::ENABLE_STORY = true;
  DailyBonusModel::ENABLE_DAILY_BONUS = true;
  MapScreen::ENABLE_MAP_SCROLLER = MapScreen::ENABLE_CASH = MapScreen::ENABLE_EXPERIENCE = false;
  MapScreen::ENABLE_TOTAL_SCORE = MapScreen::ENABLE_PERMANENT_HELPERS = false;
  PromotionModel::ENABLE_CROSS_PROMOTION = true;
  GameScreen::ENABLE_COINS = GameScreen::ENABLE_AVATAR = !isMobile;
  GameScreen::ENABLE_CASH = GameScreen::ENABLE_EXPERIENCE = GameScreen::ENABLE_LIVES = false;
  GameScreen::ENABLE_TOTAL_SCORE = GameScreen::ENABLE_CURRENT_LEVEL = false;
  BoostersSelector::AUTO_SELECT_BOOSTERS = true;
  SettingsPanel2::ENABLE_FULL_SCREEN = !isMobile;
  SettingsPanel2::ENABLE_LOCALES = true;
  LocalesPanel::SUPPORTED_LOCALES = {"en", "es", "de", "fr", "nl", "it", "pt", "tr", "el", "sv", "nb"};

  Gem::GEM_SLOT_SIZE = isMobile ? Point{84, 84} : Point{67, 67};
  Frame::DRAW_MARGINS = true;
  RigModel::rigMode(RigModel::RIG_MODE_DISABLED);  // until it chooses one for a level

  DailyBonusModel::PRIZES_CURRENCY = DailyBonusModel::SPIN_COST_CURRENCY = "coins";
  UserModel::LOCKS_CURRENCY = UserModel::STARS_CURRECY = "coins";
  UserModel::ACTIVE_TIME_CURRENCY = UserModel::RATE_GAME_CURRENCY = "coins";
}

void SetupMap::startMap() {
  Map3::ENABLE_ANIMATIONS = true;

  Map3::ZONES.clear();
  int lastLevel = 0;
  auto addZones = [&](int count, int levels) {
    for (; count > 0; --count) {
      Map3::ZONES[int(Map3::ZONES.size()) + 1] = {lastLevel + 1, lastLevel + levels};
      lastLevel += levels;
    }
  };
  for (auto [count, levels] : {std::pair{1, 10},
                               {8, 20},
                               {1, 30},
                               {1, 25},
                               {2, 30},
                               {1, 35},
                               {2, 40},
                               {1, 30},
                               {1, 70},
                               {36, 50},
                               {5, 100},
                               {11, 200}})
    addZones(count, levels);
  Map3::ZONES[1001] = {10001, 11000};  // quests

  std::vector<int> houses = {8, 2, 7, 10, 4, 5, 9, 3, 6, 1, 21, 22, 23, 24, 25, 26, 27, 28};
  std::vector<int> first(houses.begin(), houses.begin() + 10);
  for (int house = 31; house <= 59; ++house) houses.push_back(house);
  houses.insert(houses.end(), {53, 21, 49, 61, 62, 46, 63, 53, 64, 65, 66, 67, 68});
  houses.insert(houses.end(), first.begin(), first.end());
  Map3::ZONE_TO_PH.clear();
  for (int house : houses) Map3::ZONE_TO_PH[int(Map3::ZONE_TO_PH.size()) + 1] = house;
}

void SetupMap::startAssets() {
  ATLASES = {{"startup", {"startup"}},
             {"firstGame", {"firstGame"}},
             {"common", {"common0", "common1"}},
             {"gameAnim", {"anima"}},
             {"game", numbered("game", 1, 17)},
             {"story", {"story"}},
             {"storyPages", numbered("storyScreen", 1, 4)},
             {"maps", {"maps", "mapsanim"}},
             {"quests", {"maps", "questsanim"}},
             {"mapslices", numbered("ms", 0, 30)},
             {"qmapslices", numbered("qms", 0, 12)}};
  ATLASES["qmapslices"][0] = "";  // quests count from 1
  DEFAULT_ATLASES_FORMAT = OPTIMIZE_LOADING_TIME ? "webp" : "png";
  MAP_ATLASES_FORMAT = GAME_BACKGROUNDS_FORMAT = START_TEXTURE_FORMAT = "jpg";
  GAME_BACKGROUNDS_NO = 31;
  START_TEXTURE_NAME = "startBackground";
}

}  // namespace game
