#include "controller/LoadController.h"

#include "ads/AdManager.h"
#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "controller/GameApp.h"
#include "controller/GameBase.h"
#include "controller/GameData.h"
#include "controller/SetupMap.h"
#include "controller/applesign/AppleSignInManager.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/ScreensManager.h"
#include "core/service/RemoteService.h"
#include "core/service/ServerQueue.h"
#include "core/utils/ObjectUtil.h"
#include "events/OpenAlertEvent.h"
#include "events/Openings.h"
#include "events/UserEvent.h"
#include "model/DailyBonusModel.h"
#include "model/EndGameLoopModel.h"
#include "model/FriendsModel.h"
#include "model/HelpersModel.h"
#include "model/LivesModel.h"
#include "model/ProductsModel.h"
#include "model/ProfileModel.h"
#include "model/PromotionModel.h"
#include "model/UserModel.h"
#include "platform/Machine.h"
#include "platform/assets/Fetch.h"
#include "platform/assets/FileBytes.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/device/Page.h"
#include "util/Callback.h"
#include "view/app/StartScreen.h"
#include "view/map/MapLayout.h"

using namespace core;
using namespace platform;

namespace game {
namespace {

// In the page a file may not come, however often it is asked for. The page tells the player: the game's own
// alerts may lack their pictures then.
bool mayGoOn(bool isLoaded) {
  if (isLoaded || !machine().page) return true;
  machine().page->call("tellMissing", {});
  return false;
}

}  // namespace

void LoadController::loadStartAssets() {
  Context::callsMap().funnel("loadingStart");
  AssetsManager& assets = Context::assetsManager();
  assets.enqueueAtlases(SetupMap::startupAtlases());
  if (Context::isMobile()) assets.enqueueTexture(SetupMap::getStartBackground());
  assets.loadQueue({*this, [this, &assets](double ratio) {
                      if (ratio == 1 && mayGoOn(assets.hasAtlases(SetupMap::startupAtlases())))
                        showStartScreen();
                    }});
}

void LoadController::showStartScreen() {
  Context::root().createScreens();
  Context::root().send(ScreenEvent::CHANGE_SCREEN, {.screenName = GameApp::START_SCREEN});
  loadAllAssets();
  Context::nativeStage().send(GameBase::START_APP);
}

void LoadController::loadAllAssets() {
  AssetsManager& assets = Context::assetsManager();
  bool atOnce = LOADING_POLICY == ONE_TIME_LOADING;
  assets.enqueueAtlases(SetupMap::firstGameAtlases());
  if (!Context::isMobile())  // the font that came with the page has only some letters
    assets.enqueueTextures({SetupMap::MergeProBold + ".tex", SetupMap::MergeProBold + ".fnt"});
  if (atOnce || !SetupMap::FIRST_RUN) {
    assets.enqueueAtlases(SetupMap::commonAtlases());
    assets.enqueueAtlases(SetupMap::mapAtlases());
  }
  if (atOnce) {
    assets.enqueueAtlases(SetupMap::mapSlices());
    assets.enqueueAtlases(SetupMap::gameAtlases());
    assets.enqueueTextures(SetupMap::gameBackgrounds());
    assets.loadClips(SetupMap::nativeAnimations());
  }
  assets.loadQueue({*this, [this](double ratio) { onProgress(ratio); }});
}

void LoadController::onProgress(double ratio) {
  Context::root().startScreen().updateProgress(ratio);
  if (ratio > 0.5) Context::callsMap().funnel("loadingHalf");  // which sends it once
  if (ratio < 1) return;
  AssetsManager& assets = Context::assetsManager();
  std::string font = AssetStore::nameOf(SetupMap::MergeProBold);
  bool hasFont = assets.hasTexture(font) && assets.getByteArray(font);
  if (!mayGoOn(hasFont && assets.hasAtlases(SetupMap::firstGameAtlases()))) return;
  Context::setupMap().onCommonAtlasLoaded();
  if (!Context::isMobile()) SetupMap::addFont(assets, SetupMap::MergeProBold, assets.getTexture(font));
  onAssetsLoadingComplete();
}

void LoadController::loadAssetsInBackground() {
  AssetsManager& assets = Context::assetsManager();
  int zone = MapLayout::zoneOf(Context::userModel().getMaxCompletedLevel() + 1);  // the player's next one
  SetupMap::Atlases land = MapLayout(Context::levelsModel(), zone).atlases();
  for (const auto& atlases : {SetupMap::commonAtlases(), SetupMap::mapAtlases(), land})
    for (const AtlasRecord& atlas : atlases)
      if (!assets.hasAtlases({atlas})) assets.enqueueAtlas(atlas);
  assets.loadQueue({*this, [](double ratio) {
                      if (ratio == 1) Context::setupMap().onCommonAtlasLoaded();
                    }});
}

// When too many new players come at once, the server opens the page without a player.
void LoadController::onAssetsLoadingComplete() {
  if (Context::launchParameters()["busy"].text() != "true") return loadGameData();
  auto loadAgain = [] {
    if (machine().page) machine().page->call("location.reload", {});
  };
  ServerError error{.error = "alert_serverError_busy", .callback = Callback::of({*this, loadAgain})};
  Context::root().send(OpenAlertEvent::SERVER_ERROR_ALERT, {.initObj = with(error)});
}

void LoadController::loadGameData() {
  if (_gameDataLoaded) return initUser();
  std::string address =
      AssetsManager::completePath(SetupMap::dataFile(), AssetsManager::BASE_PATH, AssetsManager::DATA_REV);
  auto onLoaded = [this](const FileBytes& file) {
    if (auto data = GameData::read(file))
      onGameData(*data);
    else
      showGameDataError(data.error());
  };
  Context::assetsManager().loadData(address, {*this, onLoaded}, {*this, [] { showGameDataError(); }});
}

void LoadController::onGameData(const Value& data) {
  if (!std::exchange(_gameDataLoaded, true)) GameData::handOver(data);
  initUser();
}

void LoadController::showGameDataError(std::string_view reason) {
  if (!reason.empty()) log(Level::error, "loading", reason);
  Context::root().send(OpenAlertEvent::SERVER_ERROR_ALERT,
                       {.initObj = with(ServerError{"alert_serverError_gameData", "fatalError"})});
}

// All of it is asked for at the same time; the game begins when the player's data is there.
void LoadController::initUser() {
  Context::root().startScreen().updateProgress(1);
  Context::serverQueue().loadCallsFromDisk({*this, [this] { loadUserData(); }});
  loadFBData();
  loadCrossPromotion();
  Context::callsMap().getGrantedPermissions();
}

// The page asks again as often as for a file that doesn't come.
void LoadController::loadUserData(int failures) {
  Context::callsMap().funnel("initServiceStart");
  stopLoadingUserData();
  _initService = make<RemoteService>("InitService");
  auto onFailure = [this, failures] {
    if (failures >= fileRetries) return onUserDataDisk();
    stopLoadingUserData();
    Call<> ask{*this, [this, failures] { loadUserData(failures + 1); }};
    Call<> tellAndAsk{*this, [this, ask] { Context::serverQueue().loadCallsFromDisk({*this, ask}); }};
    bool isLast = failures + 1 == fileRetries;  // then it is asked in any case
    machine().clock.after(1 << failures, isLast ? tellAndAsk : ask);
  };
  // A server that hasn't heard of all that the player did would tell of him as he was.
  if (failures < fileRetries && Context::serverQueue().hasCallsInQueue()) return onFailure();
  AsyncToken::watch(_initService->call("initGame"), {*this, [this](const Value& data) { onUserData(data); }},
                    {*this, onFailure});
}

void LoadController::stopLoadingUserData() {
  if (_initService) _initService->dispose();
}

void LoadController::onUserData(const Value& data) {
  Context::callsMap().funnel("initServiceComplete");
  Context::userModel().loadUserData(data["userData"]);
  Context::friendsModel().loadGameFriends(data["friends"]);
  Context::helpersModel().loadUserHelpers(data["helpers"]);
  Context::livesModel().loadLives(data["lives"]);
  Context::dailyBonusModel().loadDailyBonus(data["dailyBonus"]);
  Context::profileModel().loadProfile(data["profile"]);
  Context::endGameLoopModel().loadData(data["endGame"]);
  Context::callsMap().sendStatsEvents();
  Context::root().send(UserEvent::USER_LOADED);
  giveControls();
  Context::callsMap().funnel("loadingComplete");

  if (ObjectUtil::toBoolean(data["ads"]["switch"])) Context::adManager().justInitializeMe();
  const Value& adverts = data["userData"]["ads_profile"];
  if (!adverts.isNone()) Context::adManager().loadConfig(adverts["placements"]);
}

void LoadController::giveControls() {
  if (Context::productsModel().specialOffers().empty()) SetupMap::DEAL_ALLOWED = false;
  std::string screen = Context::screensManager().currentScreenName();
  if (screen == GameApp::GAME_SCREEN) return;  // a level is being played already
  if (Context::isMobile()) {
    SetupMap::FIRST_RUN = Context::userModel().getMaxCompletedLevel() == 0;
    if (SetupMap::FIRST_RUN) SetupMap::DEAL_ALLOWED = false;
  } else if (SetupMap::FIRST_RUN && Context::userModel().getMaxCompletedLevel() > 0) {
    // The server has heard only now what he reached: he needs more pictures than a first level does.
    SetupMap::FIRST_RUN = false;
    Context::loadController().loadAssetsInBackground();
    AssetsManager& assets = Context::assetsManager();
    return assets.loadQueue({assets, [](double ratio) {
                               if (ratio == 1) giveControls();
                             }});
  }
  bool goesOn = Context::isFBConnected() || !Context::isOnline() ||
                AppleSignInManager::instance().isAppleAuthenticated();
  if (!goesOn)
    Context::root().startScreen().showButtons();
  else if (screen != GameApp::MAP_SCREEN)
    Context::root().begin();
}

// By the time of the answer somebody else may play here.
void LoadController::loadFBData() {
  if (!Context::isFBConnected()) return;
  auto onReply = [this, player = Context::userModel().userId()](std::string_view reply) {
    if (Context::isFBConnected() && Context::userModel().userId() == player) onFBData(reply);
  };
  Context::callsMap().getFBData({*this, onReply});
}

void LoadController::onFBData(std::string_view reply) {
  auto data = parseJson(reply);
  if (!data || !data->isMap()) return;
  const Value& friends = (*data)["userQuery"]["inviteFriends"];
  if (!_fbDataLoaded && !friends.isNone()) Context::friendsModel().registerFacebookFriends(friends);
  Context::helpersModel().registerMessages((*data)["appQuery"]["appRequests"]);
  _fbDataLoaded = true;
}

void LoadController::loadCrossPromotion() {
  if (PromotionModel::hasLivesPromoData()) return;
  loadJson(PromotionModel::LIVES_CROSS_PROMOTION_ENDPOINT,
           {*this, [](const Value& data) { PromotionModel::registerLivesPromoData(data); }});
}

void LoadController::loadJson(const std::string& address, Call<const Value&> onComplete) {
  if (address.empty()) return;
  Context::assetsManager().loadData(address, {*this, [onComplete](const FileBytes& file) {
                                                if (auto data = parseJson(file.text())) onComplete(*data);
                                              }});
}

void LoadController::pingOnlineUser(bool initialLogin) {
  UserModel& user = Context::userModel();
  if (user.mergedProfile) initialLogin = true, user.mergedProfile = false;
  Context::callsMap().addStatsEvent(
      "log_online_users",
      Value::map({{"initialLogin", initialLogin},
                  {"app_version", SetupMap::BUILD_VERSION},
                  {"kochava_device_id", Context::productsModel().getAttributionDeviceId()}}));
  Context::callsMap().sendStatsEvents();
  if (!initialLogin) return;
  machine().clock.cancel(_ping);
  double period = ObjectUtil::toNumber(Context::config()["ONLINE_USER_PING"]);
  if (period > 0) _ping = machine().clock.every(period, {*this, [this] { pingOnlineUser(); }});
}

}  // namespace game
