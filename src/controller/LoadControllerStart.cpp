#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "controller/LoadController.h"
#include "controller/SetupMap.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/SoundsManager.h"
#include "core/managers/StorageManager.h"
#include "core/service/RemoteService.h"
#include "core/utils/LogUtil.h"
#include "core/utils/ObjectUtil.h"
#include "model/FriendsModel.h"
#include "model/LevelsModel.h"
#include "model/PromotionModel.h"
#include "model/UserModel.h"
#include "platform/Machine.h"

using namespace core;
using namespace platform;

// How the game starts in the page: with the parameters that the page hands over.
namespace game {

void LoadController::initLoadingChain() {
  loadLaunchParameters(Context::launchParameters());
  loadStartAssets();
  Context::callsMap().initAWSStats();
}

// All parameters are texts; a flag is on when its text is "true".
void LoadController::loadLaunchParameters(const Value& parameters) {
  auto text = [&](const char* name) { return parameters[name].text(); };
  auto isOn = [&](const char* name) { return text(name) == "true"; };
  auto number = [&](const char* name) { return ObjectUtil::toInt(parameters[name]); };

  SetupMap::TOGGLE_DAILY_BONUS = isOn("toggleDailyBonus");
  SetupMap::RESET_CACHE = isOn("debug") && !SetupMap::OPTIMIZE_LOADING_TIME;
  SetupMap::API_PATH = text("apiPath");
  SetupMap::FIRST_RUN = isOn("firstRun");
  SetupMap::SELECT_ALL_FRIENDS = isOn("selectAllFriends");
  SetupMap::CONTACT_US_MAIL = text("contactUsMail");
  CallsMap::STATS_ENDPOINT = text("statsEndpoint");
  CallsMap::AWS_INIT_ENDPOINT = text("awsInitEndpoint");
  CallsMap::AWS_RELAY_ENDPOINT = text("awsRelayEndpoint");
  CallsMap::IS_BROWSER_AWS_COMPAT = isOn("isBrowserAWSCompat");
  CallsMap::FUNNEL_ENDPOINT = text("funnelEndpoint");
  CallsMap::CROSS_PROMO_STATS_ENDPOINT = text("xPromoStatEp");
  PromotionModel::LIVES_CROSS_PROMOTION_ENDPOINT = text("xPromoAPI");

  UserModel& user = Context::userModel();
  user.setFacebookId(text("fbid"));
  user.setToken(text("accessToken"));
  user.setPassword(text("servicesHash"));
  RemoteService::SERVICES_GATEWAY = text("gameServer");
  Context::callsMap().takeLocale(parameters["locale"].text(SetupMap::DEFAULT_LOCALE));
  AssetsManager::BASE_PATH = parameters["assetPath"].text(AssetsManager::BASE_PATH);
  AssetsManager::DATA_REV = SetupMap::RESET_CACHE ? int(machine().random() * 1000) : number("dataRev");
  AssetsManager::GRAPHICS_REV = number("graphicsRev");
  SoundsManager::SOUNDS_REV = number("soundsRev");

  SetupMap::IS_BUYER = isOn("isBuyer");
  if (parameters.has("splitModifier")) loadSplitModifier(text("splitModifier"));
  SetupMap::DEAL_ALLOWED =
      text("firstRun") == "false" && text("isBuyer") == "false" && isOn("introPackageOn");
  SetupMap::SHOW_DEAL_POPUP = isOn("isBonus");
  LogUtil::REMOTE_LOGGING_ENDPOINT = text("loggingEndpoint");

  RemoteService::USERNAME = user.userId();
  RemoteService::PASSWORD = user.password();
  FriendsModel::ENABLE_LIFE_GIFT = true;
}

// "10-3": what buyers lose of their moves, in percent, and the most of it.
void LoadController::loadSplitModifier(const std::string& modifier) {
  size_t dash = modifier.find('-');
  LevelsModel::movesSplitPercent = ObjectUtil::toNumber(modifier.substr(0, dash));
  LevelsModel::movesSplitMax = dash == std::string::npos ? 0 : ObjectUtil::toInt(modifier.substr(dash + 1));
}

}  // namespace game
