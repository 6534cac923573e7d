#include "view/endless/LevelEndPanelEgl.h"

#include "controller/Context.h"
#include "events/Openings.h"
#include "model/EndGameLoopModel.h"
#include "model/GameModel.h"
#include "platform/Machine.h"
#include "view/endless/LoopParts.h"
#include "view/endless/ThermometerEGL.h"
#include "view/map/OpenLevel.h"

using namespace platform;

namespace game {

void LevelEndPanelEgl::createChildren() {
  LoopParts::load({*this, [this] { updateContent(); }});
}

void LevelEndPanelEgl::updateContent() {
  EndGameLoopModel& loop = Context::endGameLoopModel();
  auto result = argsOf<LevelResult>(initObj);
  bool won = result.ending == GameModel::END_SUCCESS;
  LoopParts::addShade(*this);
  LevelEndPanel::createChildren();
  picture->visible(false);
  _thermometer = LoopParts::addPicture(*panelHolder, won ? LoopParts::WON : LoopParts::LOST);
  for (const auto& part : std::initializer_list<std::shared_ptr<Node>>{stars, starsFull, txtScore})
    panelHolder->add(part);
  const char* title = won ? "panel_levelComplete_level_egl" : "panel_levelFailed_level_egl";
  txtLevel->text(LoopParts::title(title, result.step));

  bool gift = won && loop.getLevelRewardParamsByLevelNo(result.step).endLevelNo == result.step;
  // The set's time may have run out meanwhile: then the model stands at a new one's first step.
  _thermometer->playLevelCompleteAnimation(result.step + won, gift, won, false);

  touchable = false;
  for (const auto& button : buttons()) button->isEnabled(false);
  // By frames, as the gift comes: a phone that sleeps meanwhile would let the player go on without it.
  machine().tweens.after(
      gift ? loop.delayBeforeCloseButtonEnabledWithGiftBox : loop.delayBeforeCloseButtonEnabled,
      {*this, [this] { showButtonsWithDelay(); }});
}

std::vector<std::shared_ptr<core::Button>> LevelEndPanelEgl::buttons() const {
  std::vector all{closeButton, continueButton, tryAgainButton};
  std::erase(all, nullptr);
  return all;
}

void LevelEndPanelEgl::showButtonsWithDelay() {
  touchable = true;
  if (tryAgainButton && !Context::endGameLoopModel().isAvailable()) tryAgainButton->visible(false);
  for (const auto& button : buttons()) {
    button->isEnabled(true);
    machine().tweens.from(*button, 0.5, {{&button->alpha, 0.5}});
  }
}

void LevelEndPanelEgl::onTryAgain() {
  close();
  openLevel({levelNo}, OpenPanelEvent::LEVEL_START_PANEL_EGL);
}

void LevelEndPanelEgl::close(Call<> onClose) {
  if (_thermometer) _thermometer->stopSounds();
  LevelEndPanel::close(std::move(onClose));
}

}  // namespace game
