#include "view/endless/LevelStartPanelEgl.h"

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "model/EndGameLoopModel.h"
#include "view/endless/LoopParts.h"
#include "view/endless/ThermometerEGL.h"

using namespace platform;

namespace game {

void LevelStartPanelEgl::createChildren() {
  if (!LoopParts::loaded()) Context::root().showLoading();
  LoopParts::load({*this, [this] { updateContent(); }});
}

void LevelStartPanelEgl::prepareData() {
  EndGameLoopModel& loop = Context::endGameLoopModel();
  loop.generateLevel();
  loop.isSetStarted = true;
  levelNo = loop.currentLevelVO() ? loop.currentLevelVO()->number : 0;
}

void LevelStartPanelEgl::updateContent() {
  Context::root().hideLoading();
  LoopParts::addShade(*this);
  LevelStartPanel::createChildren();
  picture->visible(false);
  _thermometer = LoopParts::addPicture(*panelHolder, LoopParts::START);
  panelHolder->add(stars);
  int step = Context::endGameLoopModel().currentLevel();
  txtLevel->text(LoopParts::title("panel_levelStart_level_egl", step));
  _thermometer->playLevelCompleteAnimation(step, false, false, true);
}

void LevelStartPanelEgl::changeScreen() {
  EndGameLoopModel& loop = Context::endGameLoopModel();
  if (!loop.isAvailable()) return;
  loop.run();
  LevelStartPanel::changeScreen();
}

void LevelStartPanelEgl::close(Call<> onClose) {
  Context::endGameLoopModel().isSetStarted = false;  // until the level begins
  if (_thermometer) _thermometer->stopSounds();
  LevelStartPanel::close(std::move(onClose));
}

}  // namespace game
