#include "view/screens/GameScreen.h"

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "controller/SetupMap.h"
#include "core/managers/AnimationsManager.h"
#include "core/managers/AssetsManager.h"
#include "core/utils/AlignUtil.h"
#include "events/GameEvent.h"
#include "model/GameModel.h"
#include "model/LevelsModel.h"
#include "platform/Machine.h"
#include "platform/base/Log.h"
#include "platform/device/Window.h"
#include "view/components/Background.h"
#include "view/game/FxLayer.h"
#include "view/game/Game.h"

using namespace core;
using namespace platform;

namespace game {

void GameScreen::show(const Value& initObj) {
  Screen::show(initObj);
  if (SetupMap::IS_DYNAMIC_FPS) machine().window->frameRate = SetupMap::FPS / 2;
  int level = initObj["level"].whole();
  std::vector<std::string> boosters;
  take(initObj["boosters"], boosters);
  if (!Context::levelsModel().getLevel(level))
    return log(Level::error, "game", "there is no level " + std::to_string(level));
  if (!loadAssets(level, boosters)) return;
  Context::root().hideLoading();
  createChildren();
  Context::gameModel().startGame(level, boosters);
  FxLayer::get();
  add(FxLayer::inst);  // on top
  _game->playIntro({*this, [this] { onIntroEnd(); }});
}

// Whether all of the level's are there; else it comes back when they are.
bool GameScreen::loadAssets(int level, const std::vector<std::string>& boosters) {
  AssetsManager& assets = Context::assetsManager();
  auto atlases = Context::levelsModel().gameAtlases(level, boosters);
  for (const AtlasRecord& atlas : SetupMap::gameAnimAtlases()) atlases.push_back(atlas);
  int background = Background::getBackgroundForLevel(level);
  _backgroundName = "back" + std::to_string(background);
  bool tried = std::exchange(_tried, false);
  if (tried || (assets.hasAtlases(atlases) && assets.hasTexture(_backgroundName))) {
    Context::animationsManager().addTextureAtlases(atlases);
    return true;
  }
  _tried = true;
  for (const AtlasRecord& atlas : atlases)
    if (!assets.getTextureAtlas(atlas.name)) assets.enqueueAtlas(atlas);
  if (!assets.hasTexture(_backgroundName)) assets.enqueueTexture(SetupMap::getGameBackground(background));
  assets.loadQueue({*this, [this](double ratio) {
                      if (ratio == 1) show(Value(this->initObj));
                    }});
  return false;
}

void GameScreen::createChildren() {
  removeAll(true);
  _background = add(make<Image>(Context::assetsManager().getTexture(_backgroundName)));
  AlignUtil::fit(AlignUtil::stageRect(), *_background, false, 1, true);
  _game = add(make<Game>());
}

void GameScreen::onIntroEnd() {
  Context::gameModel().playing = true;
  Context::root().send(GameEvent::GAME_STARTED);
}

void GameScreen::hide() {
  removeAll(true);
  _background = nullptr;
  _game = nullptr;
  Screen::hide();
}

}  // namespace game
