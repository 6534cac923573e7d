#include "tests/support/GameWorld.h"

#include <fstream>
#include <sstream>
#include <stdexcept>

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "controller/SetupMap.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "core/utils/AlignUtil.h"
#include "model/GameModel.h"
#include "model/HelpersModel.h"
#include "model/LevelsModel.h"
#include "model/LivesModel.h"
#include "model/UserModel.h"
#include "platform/base/Json.h"

using namespace game;
using namespace platform;

namespace {

Value gameData(bool isMobile) {
  std::ifstream file(isMobile ? "assets/mobileData.json" : "assets/webData.json");
  if (!file) throw std::runtime_error("there are no assets here: run this in build/dev, after a build");
  std::stringstream text;
  text << file.rdbuf();
  auto data = parseJson(text.str());
  if (!data) throw std::runtime_error(data.error());
  return *data;
}

// Comes to life without loading anything.
struct QuietApp : GameApp {
  using GameApp::GameApp;
  void startLoading() override {}
};

template <bool isMobile>
std::shared_ptr<Container> makeRoot(WindowStage& stage) {
  Context::registerEnvironment(isMobile ? Context::MOBILE_ENVIRONMENT : Context::WEB_ENVIRONMENT);
  core::AlignUtil::STAGE_WIDTH = int(stage.stageWidth);
  core::AlignUtil::STAGE_HEIGHT = int(stage.stageHeight);
  return make<QuietApp>(stage);
}

}  // namespace

GameWorld::GameWorld(bool isMobile)
    : World(isMobile ? 768 : 760, isMobile ? 1024 : 700, isMobile ? makeRoot<true> : makeRoot<false>) {
  mayLog("there is no screen called");  // to return to from a level
  mayLog("the server answered 404");
  SetupMap::DEBUG_RIG_SYSTEM = false;
  Value data = gameData(isMobile);
  core::LayoutManager::LAYOUT_DATA = data["LAYOUT"];
  Context::langManager().loadLangObjects(data["LOCALES"]);
  Context::registerConfig(data["CONFIG"]);
  GameModel::SCORING = data["SCORING"], GameModel::TSCORING = data["TSCORING"];
  Context::levelsModel().loadLevels(data["LEVELS"]);
  Context::helpersModel().loadHelpers(data["HELPERS"]);
  Context::userModel().loadUserData({});
  Context::livesModel().loadLives({});
}

Board& GameWorld::play(const TestLevel& level) {
  Value settings = Value::map({{"colors", 5}, {"moves", 30}});
  for (const auto& [name, value] : level.settings.entries()) settings.set(name, value);
  Value row = Value::list({level.number, level.mode, Value::list({20, 60}), settings, level.board,
                           level.under, Value(), Value(), level.over});
  Context::levelsModel().loadLevels(Value::list({row}));
  return start(level.number, level.hasAnimals);
}

Board& GameWorld::play(int number) { return start(number, true); }

Board& GameWorld::start(int number, bool hasAnimals) {
  if (!view) view = root().add(make<Game>());
  if (Context::gameModel().started()) {
    Context::gameModel().endGame(GameModel::END_EXIT);
    frames(2);
  }
  if (_animals) _animals->dispose();
  Context::gameModel().startGame(number);
  if (hasAnimals) _animals = root().add(make<IBoostersBar>(board().animalCharges));
  view->playIntro({});
  seconds(0.6);
  Context::gameModel().playing = true;
  Context::dispatcher()->send(GameEvent::GAME_STARTED);
  return board();
}

Gem& GameWorld::gem(int row, int column) {
  const GemPtr& gem = board().gemsMatrix.get(row, column);
  if (!gem) throw std::runtime_error("no piece in this slot");
  return *gem;
}

std::string GameWorld::colors() {
  std::string text;
  const auto& grid = board().gemsMatrix;
  for (int row = 0; row < grid.rows(); ++row) {
    if (row) text += ',';
    for (int column = 0; column < grid.columns(row); ++column) {
      const GemPtr& gem = grid.get(row, column);
      text += gem ? std::to_string(gem->color) : board().levelData.get(row, column).exists() ? "." : "-";
    }
  }
  return text;
}

Point GameWorld::middle(Slot slot) {
  return board().toStage(
      {(slot.column + 0.5) * Gem::GEM_SLOT_SIZE.x, (slot.row + 0.5) * Gem::GEM_SLOT_SIZE.y});
}

void GameWorld::swap(Slot from, Slot to) {
  begin(middle(from));
  frames(1);
  move(middle(to));
  frames(1);
  end(middle(to));
}

void GameWorld::settle(double limit) {
  frames(12);  // a swap lands
  for (int frame = 0; board().engineRunning(); ++frame) {
    if (frame > limit * 60) throw std::runtime_error("the board doesn't come to rest");
    frames(1);
  }
}

void GameWorld::TearDown() {
  if (view) view->dispose();
  view = nullptr;
  _animals = nullptr;
  World::TearDown();
}
