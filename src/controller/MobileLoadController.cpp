#include "controller/MobileLoadController.h"

#include "controller/Context.h"
#include "controller/DataRevision.h"
#include "controller/GameApp.h"
#include "controller/GameData.h"
#include "controller/MobileCallsMap.h"
#include "controller/NotificationsController.h"
#include "controller/SetupMap.h"
#include "controller/applesign/AppleSignInManager.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/MobileGDStorageManager.h"
#include "core/managers/StorageManager.h"
#include "core/service/ServerQueue.h"
#include "core/utils/DisplayUtil.h"
#include "core/utils/ObjectUtil.h"
#include "events/OpenAlertEvent.h"
#include "events/Openings.h"
#include "events/UserEvent.h"
#include "model/EndGameLoopModel.h"
#include "model/HelpersModel.h"
#include "model/LevelsModel.h"
#include "model/LivesModel.h"
#include "model/ProfileModel.h"
#include "model/PromotionModel.h"
#include "model/UserModel.h"
#include "platform/Machine.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/extensions/Extensions.h"
#include "util/Callback.h"
#include "view/app/StartScreen.h"

using namespace core;
using namespace platform;

namespace game {
namespace {

// While an object of this class exists, the phone writes none of its two files; then it writes each once. The
// game data goes first, since the other file names its revision.
class HeldWrites {
 public:
  HeldWrites() : _main(Context::storageManager()), _gameData(Context::storageGDManager()) {}

 private:
  struct Held {
    explicit Held(Storage& storage) : storage(storage), before(storage.isFlushingSuspended()) {
      storage.isFlushingSuspended(true);
    }
    ~Held() {
      if (!before) storage.isFlushingSuspended(false);
    }
    Held(const Held&) = delete;
    Held& operator=(const Held&) = delete;
    Storage& storage;
    bool before;
  };
  Held _main, _gameData;
};

bool isGuest() { return Context::isUnidentified() || Context::isRegisteredGuest(); }

// A guest's login has broken off. The server may have given to his account what he had.
bool isSigningIn() { return Context::storageManager().userData()["isSigningIn"].boolean(); }

}  // namespace

void MobileLoadController::onAssetsLoadingComplete() {
  std::string address = AssetsManager::completePath(SetupMap::configFile, AssetsManager::BASE_PATH);
  auto onLoaded = [this](const FileBytes& file) {
    auto config = parseJson(file.text());
    if (!config) log(Level::error, "loading", "config.json: " + config.error());
    onConfig(config ? *config : Value());
  };
  Context::assetsManager().loadData(address, {*this, onLoaded}, {*this, [this] { onConfig({}); }});
}

void MobileLoadController::onConfig(const Value& config) {
  SetupMap::API_PATH = SetupMap::API_HOST;
  SetupMap::CONTACT_US_MAIL = config["contactUsMail"].text();
  SetupMap::SELECT_ALL_FRIENDS = ObjectUtil::toBoolean(config["selectAllFriends"]);
  StorageManager& storage = Context::storageManager();
  if (storage.soDataRev().empty())
    storage.soDataRev(DataRevision{ObjectUtil::toInt(config["dataRev"]), SetupMap::VERSION}.text());
  initMobileGame();
}

void MobileLoadController::initMobileGame() {
  UserModel& user = Context::userModel();
  user.setFacebookId(Context::storageManager().activeUser());
  user.startFacebookAPI();
  AppleSignInManager::instance().startAppleAPI();
  if (isGuest() && !isSigningIn()) return loadInitEndpointGuest();
  // By then the network knows him. Where the phone has reported that, the server is being asked already.
  machine().clock.after(1.5, {*this, [this] {
                                if (_request == 0) checkSocialLogin();
                              }});
}

void MobileLoadController::checkSocialLogin() {
  UserModel& user = Context::userModel();
  SocialNetwork& social = *machine().extensions->social;
  if (isGuest()) return loadInitEndpointGuest();
  if (SetupMap::MOBILE_SIMULATOR_TESTING || !social.supported()) return loadInitEndpoint();
  if (user.isFacebookAuthenticated()) return user.onFBLoggedIn();
  if (!Context::storageManager().userData()["userData"].isMap()) {
    // No server would believe him who he is, and nothing is stored to play on with: he may sign in again.
    user.setFacebookId(std::string(Context::UNIDENTIFIED_ACCOUNT));
    return loadInitEndpointGuest();
  }
  if (auto access = social.token()) user.setToken(access->text);
  loadInitEndpoint();
}

void MobileLoadController::initUser() {
  Context::root().startScreen().updateProgress(1);
  if (SetupMap::IS_BUYER) Context::levelsModel().splitMoves();
  if (Context::isUnidentified() || _isAway || _isBusy) return onUserDataDisk();
  auto onTold = [this, request = _request] {
    if (request == _request) loadUserData();
  };
  Context::serverQueue().loadCallsFromDisk({*this, onTold});
  if (!FBDataLoaded()) loadFBData();
  loadCrossPromotion();
}

void MobileLoadController::onUserData(const Value& data) {
  if (!data["userData"].isMap()) return onUserDataDisk();  // else all progress would be gone
  Value reply = data;
  if (!Context::isFBConnected()) reply.erase("friends");
  if (Context::serverQueue().hasCallsInQueue()) keepProgress(reply);
  HeldWrites held;
  NotificationsController::initLocalNotifications();  // before one is planned for the player's lives
  LoadController::onUserData(reply);
  NotificationsController::initPushNotifications();  // tells how far the player is
  UserModel& user = Context::userModel();
  bool isKnown = SetupMap::MOBILE_SIMULATOR_TESTING || user.isFacebookAuthenticated();
  if (isSigningIn() && isKnown) user.loginUser();
}

// While the server hasn't heard of all that the player did, this device knows better.
void MobileLoadController::keepProgress(Value& reply) {
  Value stored = Context::storageManager().userData();
  if (!stored["userData"].isMap()) return;
  Value user = ObjectUtil::cloneObject(stored["userData"]);
  for (const char* name : {"currentTime", "country", "ads_profile", "photoPath"})
    user.set(name, reply["userData"][name]);
  reply.set("userData", user);
  for (const char* name : {"helpers", "lives", "profile"}) reply.set(name, stored[name]);
  if (stored.has("egl")) reply.set("endGame", stored["egl"]);
}

void MobileLoadController::onUserDataDisk() {
  bool isNewMember =
      (_isBusy || !Context::guestFlag) && !Context::storageManager().userData()["userData"].isMap();
  if (Context::isUnidentified() || isNewMember) {
    ServerError error{.error = _isBusy ? "alert_serverError_busy" : "alert_serverError_offline",
                      .callback = Callback::of({*this, [this] { checkSocialLogin(); }})};
    return Context::root().send(OpenAlertEvent::SERVER_ERROR_ALERT, {.initObj = with(error)});
  }
  {
    HeldWrites held;
    Value stored = Context::storageManager().userData();
    Value user = stored["userData"];
    // A new guest whose record hasn't come yet stays a guest: a login has to take his progress along.
    if (!user.isMap() && Context::guestFlag)
      user = Value::map({{"userId", Context::userModel().userId()},
                         {"username", Context::REGISTERED_GUEST_PREFIX},
                         {"photoPath", "anonymous"},
                         {"xpLevel", 1}});
    Context::userModel().loadUserData(user);
    Context::helpersModel().loadUserHelpers(stored["helpers"]);
    Context::livesModel().loadLives(stored["lives"]);
    Context::profileModel().loadProfile(stored["profile"]);
    if (stored.has("egl")) Context::endGameLoopModel().loadData(stored["egl"]);
  }
  Context::root().send(UserEvent::USER_LOADED);
  giveControls();
}

void MobileLoadController::loadCrossPromotion() {
  LoadController::loadCrossPromotion();
  if (PromotionModel::hasPromoData()) return;
  loadJson(PromotionModel::CROSS_PROMOTION_ENDPOINT,
           {*this, [](const Value& data) { PromotionModel::registerPromoData(data); }});
}

// The server's newer one, if it can be had; else the one kept from an earlier run of this version; else the
// one that came with the program.
void MobileLoadController::loadGameData() {
  if (gameDataLoaded()) return initUser();  // newer data waits for the next start
  if (SetupMap::MOBILE_SIMULATOR_TESTING) return LoadController::loadGameData();
  if (!_refreshGameData) return loadStoredGameData();
  int revision = _serverRevExperiment > 0 ? _serverRevExperiment : _serverRev;
  Context::assetsManager().loadData(
      AssetsManager::completePath(SetupMap::dataFile(), _remoteAssetsPath, revision),
      {*this, [this](const FileBytes& file) { onDownload(file); }},
      {*this, [this] { loadStoredGameData(); }});
}

void MobileLoadController::onDownload(const FileBytes& file) {
  auto data = GameData::read(file);
  if (!data) {
    log(Level::error, "loading", data.error());
    return loadStoredGameData();
  }
  HeldWrites held;
  Context::storageManager().soDataRev(
      DataRevision{_serverRev, SetupMap::VERSION, _serverRevExperiment}.text());
  Context::storageGDManager().soGameData(*data);
  onGameData(*data);
}

void MobileLoadController::loadStoredGameData() {
  Value stored = Context::storageGDManager().soGameData();
  bool isOurs = DataRevision::read(Context::storageManager().soDataRev()).version == SetupMap::VERSION;
  if (!isOurs || !GameData::isComplete(stored)) return LoadController::loadGameData();
  HeldWrites held;
  onGameData(stored);
}

}  // namespace game
