#include <algorithm>

#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "controller/DataRevision.h"
#include "controller/MobileCallsMap.h"
#include "controller/MobileLoadController.h"
#include "controller/SetupMap.h"
#include "core/managers/StorageManager.h"
#include "core/service/RemoteService.h"
#include "core/utils/ArrayUtil.h"
#include "core/utils/DisplayUtil.h"
#include "core/utils/LogUtil.h"
#include "core/utils/ObjectUtil.h"
#include "model/FriendsModel.h"
#include "model/LevelsModel.h"
#include "model/PromotionModel.h"
#include "model/TournamentSystem.h"
#include "model/UserModel.h"
#include "platform/Machine.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"

using namespace core;
using namespace platform;

// The server's first answer: who the player is, and how the game is to behave today.
namespace game {

void MobileLoadController::ask(bool asGuest) {
  Context::guestFlag = asGuest;
  int request = ++_request;
  _isAway = _isBusy = false;
  auto question = asGuest ? &MobileCallsMap::initMobiGuest : &MobileCallsMap::initMobi;
  (Context::mobileCallsMap()->*question)(
      {*this, [this, request](std::string_view reply) { onInitReply(request, reply); }},
      {*this, [this, request] { onInitEndpointDisk(request); }});
}

void MobileLoadController::onInitReply(int request, std::string_view text) {
  if (request != _request) return;
  auto reply = parseJson(text);
  _isBusy = reply && (*reply)["busy"].boolean();
  if (_isBusy) return onInitEndpointDisk(request);
  std::string guest = reply && Context::guestFlag ? ObjectUtil::toString((*reply)["userId"]) : "";
  if (!reply || !reply->isMap() || (Context::guestFlag && guest.empty())) {
    log(Level::error, "loading", "the server's first answer can't be read");
    return onInitEndpointDisk(request);
  }
  if (Context::guestFlag) Context::userModel().setFacebookId(guest);
  applyReply(*reply);
  chooseGameData(*reply);
  loadGameData();
}

void MobileLoadController::applyReply(const Value& reply) {
  UserModel& user = Context::userModel();
  user.setPassword(ObjectUtil::toString(reply["servicesHash"], user.password()));
  std::vector<std::string> gateways;
  take(reply["gameServers"], gateways);
  if (!gateways.empty()) Context::storageManager().soGateways(gateways);
  std::string locale = ObjectUtil::toString(reply["locale"], SetupMap::DEFAULT_LOCALE);
  Context::callsMap().takeLocale(Context::launchParameters()["locale"].text(locale));  // `--locale de`
  if (reply.has("splitModifier")) loadSplitModifier(ObjectUtil::toString(reply["splitModifier"]));
  applyTournaments(reply);
  applyOffers(reply);
  connect();
  applyAddresses(reply);
  CallsMap::THIRD_PARTY_LOGIN = reply["third_party_login"];
  user.setBuyer(SetupMap::IS_BUYER);
  user.setSplits(int(LevelsModel::movesSplitPercent), LevelsModel::movesSplitMax);
  if (SetupMap::TOURNAMENT_MODE) Context::callsMap().initAWSLBSTats();
}

void MobileLoadController::applyTournaments(const Value& reply) {
  SetupMap::TOURNAMENT_MODE = ObjectUtil::toBoolean(reply["isTourneyAvailable"], true);
  SetupMap::TL_SHOW_ICON = ObjectUtil::toBoolean(reply["showLeaderboardIcon"], true);
  TournamentSystem::lbResetSeconds = ObjectUtil::toInt(reply["lbResetSeconds"]);
  Context::tourneySystem().initTDailyRefreshTimer();
  SetupMap::RECORDING_GAME = true;
  SetupMap::SEND_T_GAMEPLAY = ObjectUtil::toBoolean(reply["tourneyRecording"], true);
  SetupMap::ALLOW_TQA = ObjectUtil::toBoolean(reply["debug"]);
  CallsMap::TOURNEY_FUNNEL_ENDPOINT = reply["tourneyFunnelEndpoint"].text();
  CallsMap::TGAME_ACTION_ENDPOINT = ObjectUtil::toString(reply["mpApiUrl"], SetupMap::TOURNAMENT_HOST);
  CallsMap::TUSERS_ENDPOINT = SetupMap::TOURNAMENT_HOST + "/getTournamentUsers";
  CallsMap::TL_ENDPOINT = ObjectUtil::toString(reply["leaderboardApi"], SetupMap::LEADERBOARD_HOST);
}

void MobileLoadController::applyOffers(const Value& reply) {
  SetupMap::IS_BUYER = reply["isBuyer"].boolean();
  SetupMap::DEAL_ALLOWED = reply["introPackageOn"].boolean() && !reply["isBuyer"].boolean(true);
  SetupMap::SHOW_DEAL_POPUP = reply["isBonus"].boolean();
  SetupMap::FACEBOOK_SALE_MODE = ObjectUtil::toInt(reply["facebookSale"]);
  FriendsModel::ENABLE_LIFE_GIFT =
      DisplayUtil::getPlatform() != DisplayUtil::IOS_SYSTEM || ObjectUtil::toBoolean(reply["sendLife"]);
}

// Any of the servers will do.
void MobileLoadController::connect() {
  std::string gateway = ArrayUtil::getRandomElement(Context::storageManager().soGateways());
  if (!gateway.empty()) RemoteService::SERVICES_GATEWAY = gateway;
  RemoteService::USERNAME = Context::userModel().userId();
  RemoteService::PASSWORD = Context::userModel().password();
}

void MobileLoadController::applyAddresses(const Value& reply) {
  const Value& revisions = reply["revisions"];
  if (revisions.isMap()) {
    SetupMap::MIN_REQUIRED_VERSION = revisions["minRequiredVersion"].text();
    SetupMap::RECOMMENDED_VERSION = revisions["recommendedVersion"].text();
  }
  SetupMap::NOTIFICATION = reply["notification"];

  using Promotion = PromotionModel;
  Promotion::ENABLE_CROSS_PROMOTION = !ObjectUtil::toBoolean(reply["disablePromo"]);
  Promotion::CROSS_PROMOTION_ENDPOINT = reply["xpromoUrl"].text();
  std::string lives = reply["livesXpromoUrl"].text();
  std::string store = SetupMap::PLATFORM == DisplayUtil::OTHER_SYSTEM ? "android" : SetupMap::PLATFORM;
  Promotion::LIVES_CROSS_PROMOTION_ENDPOINT = lives.empty() ? lives : lives + store;

  CallsMap::AWS_INIT_ENDPOINT = reply["awsInitEndpoint"].text();
  CallsMap::AWS_RELAY_ENDPOINT = reply["awsRelayEndpoint"].text();
  CallsMap::AWS_STREAM_NAME = reply["awsStreamName"].text();
  CallsMap::AWS_EXPERIMENT_ID = ObjectUtil::toString(reply["experimentId"]);
  CallsMap::AWS_LB_INIT_ENDPOINT = reply["awsLBInitEndpoint"].text();
  CallsMap::AWS_LB_RELAY_ENDPOINT = reply["awsLBRelayEndpoint"].text();
  CallsMap::AWS_LB_STREAM_NAME = reply["awsLBStreamName"].text();
  CallsMap::IS_BROWSER_AWS_COMPAT = reply["isBrowserAWSCompat"].boolean();
  CallsMap::STATS_ENDPOINT = reply["mobileStatsEndpoint"].text();
  CallsMap::CROSS_PROMO_STATS_ENDPOINT = reply["xPromoStatEp"].text();
  LogUtil::REMOTE_LOGGING_ENDPOINT = reply["loggingEndpoint"].text();
}

// An experiment that is newer than the stored one, or the main data when the stored one is older, of another
// version, or of an experiment that is over.
void MobileLoadController::chooseGameData(const Value& reply) {
  _remoteAssetsPath = reply["assetPath"].text();
  auto stored = DataRevision::read(Context::storageManager().soDataRev());
  int revision = ObjectUtil::toInt(reply["dataRev"]),
      experiment = ObjectUtil::toInt(reply["dataRevExperiment"]);
  bool newExperiment = experiment > stored.experiment;
  _serverRev = newExperiment ? stored.main : revision;
  _serverRevExperiment = newExperiment ? experiment : 0;
  _refreshGameData = newExperiment || stored.main < revision || stored.version != SetupMap::VERSION ||
                     (stored.experiment > 0 && experiment == 0);
}

// What this phone remembers from the last time.
void MobileLoadController::onInitEndpointDisk(int request) {
  if (request != _request) return;
  Value stored = Context::storageManager().userData();
  UserModel& user = Context::userModel();
  user.setPassword(ObjectUtil::toString(stored["password"], user.password()));
  user.setLocale(ObjectUtil::toString(stored["locale"], SetupMap::DEFAULT_LOCALE));
  connect();
  SetupMap::IS_BUYER = ObjectUtil::toBoolean(stored["isBuyer"]);
  LevelsModel::movesSplitPercent = ObjectUtil::toInt(stored["splitPercent"]);
  LevelsModel::movesSplitMax = std::max(0, ObjectUtil::toInt(stored["splitMax"]));
  _refreshGameData = false;
  _isAway = true;  // nothing more is asked
  loadGameData();
}

}  // namespace game
