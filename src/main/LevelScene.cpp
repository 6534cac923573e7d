#include "main/LevelScene.h"

#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "core/events/ScreenEvent.h"
#include "core/managers/AnimationsManager.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LayersManager.h"
#include "core/managers/LayoutManager.h"
#include "core/utils/AlignUtil.h"
#include "model/GameModel.h"
#include "model/HelpersModel.h"
#include "model/LevelsModel.h"
#include "model/UserModel.h"
#include "platform/Machine.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "view/game/Frame.h"
#include "view/game/FxLayer.h"
#include "view/game/elements/Gem.h"

using namespace platform;
using core::AlignUtil;
using core::LayoutManager;

namespace game {
namespace {

std::string platformFolder() { return Context::isMobile() ? "mobile" : "web"; }

Value readGameData(core::AssetsManager& assets) {
  std::string name = platformFolder() + "Data";
  auto read = assets.loadNow("./assets/" + name + ".json");
  auto data = read ? parseJson(assets.getByteArray(name)->text()) : Error{read.error()};
  if (!data) log(Level::error, "level", data.error());
  return data ? *data : Value();
}

void loadFont(core::AssetsManager& assets) {
  for (const char* file : {"font.tex", "font.fnt"})
    if (auto loaded = assets.loadNow(std::string("./assets/embed/") + file); !loaded)
      return log(Level::error, "level", loaded.error());
  auto font = readFont(assets.getByteArray("font")->text(), assets.getTexture("font"), "font.fnt");
  if (font) machine().fonts.add(std::make_shared<Font>(std::move(*font)));
}

void takeGameData(const Value& data) {
  LayoutManager::LAYOUT_DATA = data["LAYOUT"];
  LayoutManager::DEFAULT_LAYOUT_SIZE = Context::isMobile() ? Point{1024, 768} : Point{760, 650};
  Context::registerConfig(data["CONFIG"]);
  GameModel::SCORING = data["SCORING"];
  for (const Value& skeleton : data["ANIMATIONS"].items())
    Context::animationsManager().addSkeletonData(skeleton);
  Context::levelsModel().loadLevels(data["LEVELS"]);
  Context::userModel().loadUserData({});
  Context::helpersModel().loadHelpers(data["HELPERS"]);
}

}  // namespace

void LevelScene::startLoading() {
  SetupMap::DEBUG_RIG_SYSTEM = false;
  Frame::DRAW_MARGINS = AlignUtil::ROUND_COORDINATES = true;
  if (!Context::isMobile()) Gem::GEM_SLOT_SIZE = {67, 67};
  Context::registerCallsMap(make<CallsMap>());
  loadFont(Context::assetsManager());
  takeGameData(readGameData(Context::assetsManager()));
  nativeStage.on<&LevelScene::place>(WindowEvent::RESIZE, *this);
  loadAtlases();
}

void LevelScene::onDispose() {
  if (_view) _view->dispose();
  GameApp::onDispose();
}

void LevelScene::loadAtlases() {
  std::vector<std::string> names{"common0", "common1", "firstGame", "anima"};
  for (int i = 1; i <= 17; ++i) names.push_back("game" + std::to_string(i));
  std::string folder = "/assets/graphics/" + platformFolder() + "/";
  std::vector<std::string> paths{folder + "backgrounds/back1.jpg"};
  for (const std::string& name : names)
    for (const char* extension : {".tex", ".xml"}) paths.push_back(folder + name + extension);
  for (const char* clip : {"GrandFinale", "DetonatorUsing", "LevelIntro", "LevelComplete", "LevelFailed"})
    paths.push_back(folder + "native/" + clip + ".clip");
  Context::assetsManager().loadAssets(paths, {*this, [this, names] {
                                                Context::animationsManager().addTextureAtlases(names);
                                                start();
                                              }});
}

void LevelScene::start() {
  _background = make<Image>(Context::assetsManager().getTexture("back1"));
  _view = make<Game>();
  place();
  for (std::shared_ptr<Node> node : {std::shared_ptr<Node>(_background), std::shared_ptr<Node>(_view),
                                     std::shared_ptr<Node>(FxLayer::inst)})
    Context::layersManager().addChild(node, core::LayersManager::SCREENS_LAYER);
  on<&LevelScene::play>(GameEvent::END_GAME, *this);  // once more
  play();
}

void LevelScene::play() {
  int level = int(leadingNumber(nativeStage.launchParameters()["level"].text()).value_or(1));
  if (!Context::levelsModel().getLevel(level)) return log(Level::error, "level", "there is no such level");
  machine().tweens.after(0, {*this, [this, level] {
                               Context::gameModel().startGame(level);
                               _view->playIntro({*this, [] {
                                                   Context::gameModel().playing = true;
                                                   Context::dispatcher()->send(GameEvent::GAME_STARTED);
                                                 }});
                             }});
}

// The phone's stage is 768 wide or high, whichever is shorter, and fills the window. The page's keeps its
// size.
void LevelScene::place() {
  Stage& stage = *this->stage();
  Point window = machine().window->size();
  Point size{double(SetupMap::STAGE_WIDTH_WEB), double(SetupMap::STAGE_HEIGHT_WEB)};
  if (Context::isMobile())
    size = window * (SetupMap::STAGE_WIDTH_MOBILE_PORTRAIT / std::min(window.x, window.y));
  stage.stageWidth = size.x, stage.stageHeight = size.y;
  stage.viewport = {0, 0, int(window.x), int(window.y)};
  AlignUtil::STAGE_WIDTH = int(std::ceil(size.x));
  AlignUtil::STAGE_HEIGHT = int(std::ceil(size.y));
  if (_background) AlignUtil::centerMiddle(AlignUtil::stageRect(), *_background);
  send(core::ScreenEvent::RESIZE);
}

}  // namespace game
