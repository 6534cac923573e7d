#include "controller/GameBase.h"

#include <numbers>
#include <tuple>

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "controller/SetupMap.h"
#include "core/events/ScreenEvent.h"
#include "core/utils/AlignUtil.h"
#include "core/utils/DisplayUtil.h"
#include "core/utils/LogUtil.h"
#include "model/UserModel.h"
#include "platform/Machine.h"
#include "platform/assets/Atlas.h"
#include "platform/base/Log.h"
#include "platform/device/Page.h"

using namespace core;
using namespace platform;

namespace game {

std::shared_ptr<GameApp> GameBase::makeGame(WindowStage& stage) { return make<GameApp>(stage); }

void GameBase::made() {
  Owner::made();
  inst = this;
  _embedded = make<AssetStore>();
  prepare();
  loadFont();
  if (SetupMap::LOG_ERRORS_REMOTELY) _stage.on<&GameBase::onError>(ErrorEvent::UNCAUGHT, *this);
  _stage.on<&GameBase::onContextRestored>(WindowEvent::CONTEXT_RESTORED, *this);
  _stage.on<&GameBase::onStart>(START_APP, *this);
  _stage.on<&GameBase::exit>(EXIT_APP, *this);
  _stage.on<&GameBase::onResize>(WindowEvent::RESIZE, *this);

  _engine = make<Engine>(_stage, _stage.viewport, [this] { return _makeRoot(_stage); });
  _engine->stage().severalFingers = false;
  _engine->start();
  onResize();
}

void GameBase::endChildren() {
  _engine->dispose();
  _embedded->dispose();
}

void GameBase::afterDispose() { inst = nullptr; }

void GameBase::prepare() {
  _stage.colour = 0xffffff;
  SetupMap::PLATFORM = DisplayUtil::FACEBOOK_SYSTEM;
  _stage.on<&GameBase::onResize>(WindowEvent::FULL_SCREEN, *this);
}

void GameBase::loadFont() {
  const std::string& file = Context::isMobile() ? SetupMap::MergeProBold : SetupMap::FirstLetters;
  for (const char* format : {".tex", ".fnt"})
    if (auto loaded = _embedded->loadNow("." + file + format); !loaded)
      return log(Level::error, "start", loaded.error());
  SetupMap::addFont(*_embedded, file, _embedded->getTexture(AssetStore::nameOf(file)));
}

Region GameBase::embedded(const std::string& file) {
  std::string name = AssetStore::nameOf(file);
  if (!_embedded->getTexture(name))
    if (auto loaded = _embedded->loadNow("." + file); !loaded) log(Level::error, "start", loaded.error());
  return _embedded->getTexture(name);
}

// The game keeps its proportions and is as large as the screen allows; two bars fill what is left beside it.
// Without full screen it fills its place in the page.
void GameBase::onResize() {
  Point screen = machine().window->fullScreenSize();
  int height = std::max(32, int(screen.y));
  int width = std::max(32, height * SetupMap::STAGE_WIDTH_WEB / SetupMap::STAGE_HEIGHT_WEB);
  if (width > screen.x) {  // a screen that stands upright
    width = std::max(32, int(screen.x));
    height = width * SetupMap::STAGE_HEIGHT_WEB / SetupMap::STAGE_WIDTH_WEB;
  }
  bool fullscreen = Context::fullscreen();
  int side = fullscreen ? (int(screen.x) - width) / 2 : 0, top = (int(screen.y) - height) / 2;
  fitEngine(fullscreen ? Viewport{side, top, width, height} : _stage.viewport, SetupMap::STAGE_WIDTH_WEB,
            SetupMap::STAGE_HEIGHT_WEB);
  showSideBars(side, height);
  showPreloading();
  if (Context::hasInstance()) Context::root().send(ScreenEvent::RESIZE);
}

void GameBase::fitEngine(Viewport viewport, int stageWidth, int stageHeight) {
  Stage& stage = _engine->stage();
  stage.stageWidth = AlignUtil::STAGE_WIDTH = stageWidth;
  stage.stageHeight = AlignUtil::STAGE_HEIGHT = stageHeight;
  _engine->viewport(viewport);
}

void GameBase::showSideBars(int width, int height) {
  for (auto& bar : std::exchange(_sideBars, {})) bar->dispose();
  if (width <= 0) return;
  double right = machine().window->fullScreenSize().x - width - 1;  // covers the game's edge by a pixel
  for (const auto& [file, x, barWidth] : {std::tuple{SetupMap::LeftSideBar, 0.0, width},
                                          std::tuple{SetupMap::RightSideBar, right, width + 1}}) {
    auto bar = _sideBars.emplace_back(_stage.add(make<Image>(embedded(file))));
    bar->x = x;
    bar->width(barWidth), bar->height(height);
  }
}

void GameBase::showPreloading() {
  if (!_preloadingNeeded) return;
  if (!_preloading) {
    _preloading = _stage.add(make<Image>(embedded(SetupMap::Preloading)));
    _preloading->pivotX = _preloading->width() / 2, _preloading->pivotY = _preloading->height() / 2;
    machine().tweens.to(*_preloading, 1, {{&_preloading->rotation, 2 * std::numbers::pi}},
                        {.ease = ease::linear, .repeat = -1});
  }
  _preloading->x = int(_stage.stageWidth / 2);
  _preloading->y = int(_stage.stageHeight / 2);
}

void GameBase::onStart() {
  _stage.off<&GameBase::onStart>(START_APP, *this);
  _preloadingNeeded = false;
  if (_preloading) _preloading->dispose();
  _preloading = nullptr;
  if (machine().page) machine().page->call("hideCover", {});  // the page's own picture until now
}

void GameBase::exit() { machine().window->close(); }

void GameBase::onError(const ErrorEvent& event) {
  event.report = !SetupMap::IS_PRODUCTION;
  Value record = Value::map({{"type", "Uncaught Error"}, {"name", "Error"}, {"error", event.text}});
  LogUtil::logRemotely(record, Context::hasInstance() ? Context::userModel().userId() : "",
                       Context::isMobile());
}

}  // namespace game
