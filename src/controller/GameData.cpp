#include "controller/GameData.h"

#include <algorithm>

#include "ads/AdManager.h"
#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "controller/SoundsMap.h"
#include "core/managers/AnimationsManager.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "core/utils/LogUtil.h"
#include "core/utils/ObjectUtil.h"
#include "model/EndGameLoopModel.h"
#include "model/HelpersModel.h"
#include "model/LevelsModel.h"
#include "model/ProductsModel.h"
#include "model/RigModel.h"
#include "model/TutorialsModel.h"
#include "platform/base/Json.h"
#include "platform/base/Zlib.h"
#include "platform/net/Amf3.h"
#include "view/game/systems/PredictionSystem.h"

using namespace core;
using namespace platform;

namespace game {
namespace {

Result<Value> unpack(const FileBytes& file) {
  if (!SetupMap::OPTIMIZE_LOADING_TIME) return parseJson(file.text());
  auto inflated = inflate(file.bytes);
  if (!inflated) return Error{inflated.error()};
  return readAmf3(*inflated);
}

}  // namespace

Result<Value> GameData::read(const FileBytes& file) {
  auto data = unpack(file);
  if (!data) return Error{"game data: " + data.error()};
  if (!isComplete(*data)) return Error{"game data: a table or a booster is missing"};
  return data;
}

bool GameData::isComplete(const Value& data) {
  auto hasTable = [&](const char* name) { return data[name].isMap(); };
  auto isExtraMoves = [](const Value& row) { return row[0] == HelpersModel::EXTRA_MOVES; };
  return data["LOCALES"].isList() && hasTable("LAYOUT") && hasTable("CONFIG") && hasTable("PRODUCTS") &&
         hasTable("DAILY_BONUS") && std::ranges::any_of(data["HELPERS"].items(), isExtraMoves);
}

void GameData::handOver(const Value& data) {
  Context::langManager().loadLangObjects(data["LOCALES"]);
  for (const Value& skeleton : data["ANIMATIONS"].items())
    if (!Context::animationsManager().hadSkeletonData(skeleton))
      Context::animationsManager().addSkeletonData(skeleton);
  LayoutManager::LAYOUT_DATA = data["LAYOUT"];

  const Value& config = data["CONFIG"];
  Context::registerConfig(config);
  take(data["REMOTE_ERRORS_FILTER"], LogUtil::REMOTE_ERRORS_FILTER);
  if (int modifier = ObjectUtil::toInt(config["MOVES_MODIFIER"])) LevelsModel::MOVES_MODIFIER = modifier;
  ProductsModel::SPECIAL_SALE_ENABLED = ObjectUtil::toBoolean(config["SPECIAL_SALE"]);
  tuneSteering(data);

  Context::levelsModel().loadLevels(data["LEVELS"]);
  Context::levelsModel().loadQuests(data["QUESTS"]);
  Context::levelsModel().loadAnimations(data["MAP_ANIMATIONS"]);
  Context::helpersModel().loadHelpers(data["HELPERS"]);
  Context::tutorialsModel().loadTutorials(data["TUTORIALS"]);
  Context::productsModel().loadProducts(data["PRODUCTS"]);
  Context::endGameLoopModel().loadGameData(data);
  Context::setupMap().onGameDataLoaded(data);
  Context::adManager().justInitializeMe();
  if (Context::isMobile()) Context::soundsMap().loadSounds();
}

void GameData::tuneSteering(const Value& data) {
  using P = PredictionSystem;
  SetupMap::DEBUG_RIG_SYSTEM = SetupMap::DEBUG_RIG_SYSTEM && ObjectUtil::toBoolean(data["DEBUG_RIG_SYSTEM"]);
  P::requiredMovesByTaskType = data["REQUIRED_MOVES"];
  SetupMap::ACTIVE_RIG_SYSTEM = !data["REQUIRED_MOVES"].isNone();
  RigModel::probabilityforPassedLevel = data["RIG_PROBABILITY_FOR_PASSED_LEVEL"];
  RigModel::activateRigWhen = ObjectUtil::toNumber(data["ACTIVATE_RIG_WHEN"]);
  P::stopRigAfterMatches = ObjectUtil::toNumber(data["STOP_RIG_AFTER_MATCHES"], 5);
  P::stopEasyRigAfterMatches = ObjectUtil::toNumber(data["STOP_EASY_RIG_AFTER_MATCHES"]);
  P::startRigAfterMovesPercent = ObjectUtil::toNumber(data["START_RIG_AFTER_MOVES_PERCENT"]);
  RigModel::parseSegments(data["RIG_SYSTEM_SEGMENTS"]);
  RigModel::loadEndGameData(data);
  P::rig_IB_Levels = data["RIG_IB_LEVELS"];
  bool changes = !P::rig_IB_Levels.isNone();
  P::CHANGE_IB_LEVELS_FOR_EASY_RIG = changes && ObjectUtil::toBoolean(data["CHANGE_IB_LEVELS_FOR_EASY_RIG"]);
  P::CHANGE_IB_LEVELS_FOR_REGULAR_RIG =
      changes && ObjectUtil::toBoolean(data["CHANGE_IB_LEVELS_FOR_REGULAR_RIG"]);
}

}  // namespace game
