#include "controller/SetupMap.h"

#include "ads/adapter/MediationAdAdapter.h"
#include "controller/Context.h"
#include "controller/GameApp.h"
#include "controller/MobileCallsMap.h"
#include "controller/MobileLoadController.h"
#include "controller/SoundsMap.h"
#include "core/events/ScreenEvent.h"
#include "core/managers/AnimationsManager.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LayoutManager.h"
#include "core/ui/ToolTip.h"
#include "core/utils/ObjectUtil.h"
#include "model/DailyBonusModel.h"
#include "model/GameModel.h"
#include "model/UserModel.h"
#include "platform/Machine.h"
#include "platform/assets/Atlas.h"
#include "platform/base/Fields.h"
#include "platform/base/Log.h"
#include "platform/display/Canvas.h"
#include "view/level/Background.h"

using namespace core;
using namespace platform;

namespace game {
namespace {

constexpr const char* clipFormat = ".clip";

struct HostSettings {
  void fields(Fields& f) {
    f("API_HOST", SetupMap::API_HOST), f("TOURNAMENT_HOST", SetupMap::TOURNAMENT_HOST);
    f("LEADERBOARD_HOST", SetupMap::LEADERBOARD_HOST), f("SECRET_KEY", SetupMap::SECRET_KEY);
    f("DEBUG_HASH", SetupMap::DEBUG_HASH), f("USE_DEBUG_HASH", SetupMap::USE_DEBUG_HASH);
    f("FACEBOOK_APP_ID", SetupMap::FACEBOOK_APP_ID), f("APPLE_APP_ID", SetupMap::APPLE_APP_ID);
    f("PACKAGE_ID", SetupMap::PACKAGE_ID), f("ATTRIBUTION_IOS_ID", SetupMap::ATTRIBUTION_IOS_ID);
    f("ATTRIBUTION_ANDROID_ID", SetupMap::ATTRIBUTION_ANDROID_ID);
    f("FBID", DebugData::FBID), f("TOKEN", DebugData::TOKEN);
    f("RATE_PAGE", CallsMap::RATE_PAGE), f("GIFT_OBJECTS", MobileCallsMap::GIFT_OBJECTS);
    f("GRAPH_PATH", AssetsManager::GRAPH_PATH);
    f("ADVERTS", MediationAdAdapter::CONFIGURATION);
  }
};

void addToAnimations(const SetupMap::Atlases& atlases) {
  AnimationsManager& animations = Context::animationsManager();
  if (Context::assetsManager().hasAtlases(atlases) && !animations.hasTextureAtlases(atlases))
    animations.addTextureAtlases(atlases);
}

// The letters of these fonts are pictures of the common atlases. Their measures come with the program.
void addBitmapFont(int number) {
  AssetsManager& assets = Context::assetsManager();
  std::string name = "Merge Pro Bold" + std::to_string(number);
  if (!assets.hasTexture(name) || machine().fonts.hasBitmapFont(name)) return;
  std::string file = SetupMap::MergeProBitmap + std::to_string(number);
  if (auto loaded = assets.loadNow("." + file + ".fnt"); !loaded)
    return log(Level::error, "setup", loaded.error());
  SetupMap::addFont(assets, file, assets.getTexture(name));
}

void addRemotePicture(Container& container, const std::string& file, Point size, Point position) {
  auto image = container.add(make<Image>(Canvas(size.x, size.y, 1).region()));  // holds the place
  image->x = position.x, image->y = position.y;
  image->touchable = false;
  MobileLoadController* phone = Context::mobileLoadController();
  std::string host = phone ? phone->remoteAssetsPath() : "";
  Context::assetsManager().loadPhoto((host.empty() ? AssetsManager::BASE_PATH : host) + file, image);
}

std::vector<std::string> numbered(const std::string& name, int first, int last) {
  std::vector<std::string> names;
  for (int i = first; i <= last; ++i) names.push_back(name + std::to_string(i));
  return names;
}

// Quests count from 1.
std::vector<std::string> questSlices() {
  std::vector<std::string> names = numbered("qms", 0, 12);
  names[0].clear();
  return names;
}

}  // namespace

const std::map<std::string, std::vector<std::string>> SetupMap::ATLASES = {
    {"startup", {"startup"}},
    {"firstGame", {"firstGame"}},
    {"common", {"common0", "common1"}},
    {"gameAnim", {"anima"}},
    {"game", numbered("game", 1, 17)},
    {"story", {"story"}},
    {"storyPages", numbered("storyScreen", 1, 4)},
    {"maps", {"maps", "mapsanim"}},
    {"quests", {"maps", "questsanim"}},
    {"mapslices", numbered("ms", 0, 30)},
    {"qmapslices", questSlices()}};

void SetupMap::configure(const Value& settings) {
  HostSettings all;
  Fields::fill(all, settings);
}

std::string SetupMap::dataFile() {
  std::string name = Context::isMobile() ? "/assets/mobileData" : "/assets/webData";
  return name + (OPTIMIZE_LOADING_TIME ? ".bin" : ".json");
}

std::string SetupMap::graphicsRoot() {
  return std::string("/assets/graphics/") + (Context::isMobile() ? "mobile" : "web") + "/";
}

SetupMap::Atlases SetupMap::prepareAtlases(const std::vector<std::string>& names, const std::string& format,
                                           const std::string& suffix) {
  Atlases atlases;
  for (const std::string& name : names) {
    std::string path = graphicsRoot() + name + suffix;
    atlases.push_back({name + suffix, path + "." + format, path + ".xml"});
  }
  return atlases;
}

SetupMap::Atlases SetupMap::startupAtlases() { return prepareAtlases(ATLASES.at("startup")); }
SetupMap::Atlases SetupMap::firstGameAtlases() { return prepareAtlases(ATLASES.at("firstGame")); }
SetupMap::Atlases SetupMap::commonAtlases() { return prepareAtlases(ATLASES.at("common")); }
SetupMap::Atlases SetupMap::gameAnimAtlases() { return prepareAtlases(ATLASES.at("gameAnim")); }
SetupMap::Atlases SetupMap::gameAtlases() { return prepareAtlases(ATLASES.at("game")); }
SetupMap::Atlases SetupMap::mapAtlases() { return prepareAtlases(ATLASES.at("maps")); }
SetupMap::Atlases SetupMap::questAtlases() { return prepareAtlases(ATLASES.at("quests")); }
SetupMap::Atlases SetupMap::storyAtlases() { return prepareAtlases(ATLASES.at("story")); }
SetupMap::Atlases SetupMap::mapSlices() {
  return prepareAtlases(ATLASES.at("mapslices"), MAP_ATLASES_FORMAT);
}
SetupMap::Atlases SetupMap::qmapSlices() {
  return prepareAtlases(ATLASES.at("qmapslices"), MAP_ATLASES_FORMAT);
}

std::string SetupMap::getStoryPage(const std::string& page) { return graphicsRoot() + page + ".jpg"; }

std::string SetupMap::getStartBackground() {
  return graphicsRoot() + START_TEXTURE_NAME + "." + START_TEXTURE_FORMAT;
}

std::string SetupMap::getGameBackground(int number) {
  return graphicsRoot() + "backgrounds/back" + std::to_string(number) + "." + GAME_BACKGROUNDS_FORMAT;
}

std::string SetupMap::getLevelPicture(const std::string& name) {
  return AssetsManager::completePath("/assets/graphics/panels/start_" + name + ".webp",
                                     AssetsManager::BASE_PATH, AssetsManager::GRAPHICS_REV);
}

std::vector<std::string> SetupMap::gameBackgrounds() {
  std::vector<std::string> paths;
  for (int i = 1; i <= GAME_BACKGROUNDS_NO; ++i) paths.push_back(getGameBackground(i));
  return paths;
}

std::vector<ClipRecord> SetupMap::nativeAnimations() {
  std::vector<std::string> names = {"DetonatorUsing", "GrandFinale", "LevelComplete", "LevelFailed"};
  if (TOURNAMENT_MODE) names.insert(names.end(), {"LevelWon", "LevelLose"});
  std::vector<ClipRecord> clips;
  for (const std::string& name : names)
    clips.push_back({name, graphicsRoot() + "native/" + name + clipFormat});
  return clips;
}

std::string SetupMap::levelIntroAnimation() { return graphicsRoot() + "native/LevelIntro" + clipFormat; }

void SetupMap::addFBLogo(Container& container, Point size, Point position) {
  addRemotePicture(container, "/assets/graphics/fb_logo.png", size, position);
}

void SetupMap::addAppleButton(Container& container, Point size, Point position) {
  addRemotePicture(container, "/assets/graphics/apple_button.png", size, position);
}

// PombleMobile::onResize has hidden the root while the textures were blank.
void SetupMap::onTexturesRestored() {
  Context::dispatcher()->send(ScreenEvent::RESIZE);
  Context::root().visible(true);
}

void SetupMap::onCommonAtlasLoaded() {
  addToAnimations(firstGameAtlases());
  addToAnimations(mapAtlases());
  for (int number = 1; number <= 4; ++number) addBitmapFont(number);
}

void SetupMap::addFont(const AssetStore& store, const std::string& file, const Region& page) {
  const FileBytes* description = store.getByteArray(AssetStore::nameOf(file));
  if (!description || !page) return;
  auto font = readFont(description->text(), page, file);
  if (!font) return log(Level::error, "setup", font.error());
  machine().fonts.add(std::make_shared<Font>(std::move(*font)));
}

void SetupMap::onQuestAtlasesLoaded() { addToAnimations(questAtlases()); }

void SetupMap::onGameDataLoaded(const Value& gameData) {
  ToolTip::DEFAULT_STYLE = LayoutManager::askStyle("ToolTip.txtTip");
  ToolTip::DEFAULT_SCALE9_TEXTURE = {Context::assetsManager().getTexture("toolTip"),
                                     LayoutManager::askRectangle("ToolTip.support.grid").value_or(Rect())};

  Background::BACKGROUNDS = gameData["BACKGROUNDS"];
  UserModel::EXPERIENCE_LEVELS = gameData["EXPERIENCE_LEVELS"];
  GameModel::SCORING = gameData["SCORING"];
  GameModel::TSCORING = gameData["TSCORING"];
  const Value& bonus = gameData["DAILY_BONUS"];
  DailyBonusModel::PAY_TABLE = bonus["payTable"];
  DailyBonusModel::RETURN_DAYS = bonus["returnDays"];
  DailyBonusModel::FRIEND_BONUS = ObjectUtil::toInt(bonus["friendBonus"]);
  DailyBonusModel::MAX_FRIENDS_BONUS = ObjectUtil::toInt(bonus["maxFriendsBonus"]);
  DailyBonusModel::SPIN_COST = ObjectUtil::toInt(bonus["spinCost"]);
  SoundsMap::SOUNDS_CATALOG = gameData["SOUNDS"];

  if (Context::isMobile()) return;
  Context::callsMap().registerCallbacks();
  Context::callsMap().isUserFan();
}

}  // namespace game
