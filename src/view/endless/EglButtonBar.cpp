#include "view/endless/EglButtonBar.h"

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LayoutManager.h"
#include "core/utils/StringUtil.h"
#include "events/GameEvent.h"
#include "events/OpenAlertEvent.h"
#include "model/EndGameLoopModel.h"
#include "model/GameModel.h"
#include "platform/Machine.h"
#include "util/Pivot.h"
#include "view/map/OpenLevel.h"
#include "view/parts/Parts.h"

using namespace platform;

namespace game {

void EglButtonBar::made() {
  Container::made();
  Parts parts(*this, "EglButtonBar");
  _eglButton = parts.button("eglButton", "eglButton", {*this, [this] { onPress(); }});
  _eglButton->labelStyle(core::Button::UP_STATE,
                         core::LayoutManager::askStyle("EglButtonBar.eglButton.label"));
  _txtTimer = parts.text("txtTimer", "");
  _arrow = add(make<Image>(Context::assetsManager().getTexture("panels/tutorialArrow")));
  pivotToMiddle(*_arrow);
  _arrow->touchable = false;
  _arrow->visible(false);
  onTime();
  Context::dispatcher()->on<&EglButtonBar::onTime>(GameEvent::END_GAME_LOOP_TIME_UPDATE, *this);
}

void EglButtonBar::onTime() {
  int left = Context::endGameLoopModel().expireTimeOut();
  _txtTimer->text(left > 0 ? core::StringUtil::mmssFormatTime(left) : "");
}

void EglButtonBar::updateButton() {
  const EndGameLoopModel& loop = Context::endGameLoopModel();
  _eglButton->label(Context::isOnline() ? std::to_string(loop.currentLevel()) : "");
  if (loop.showEndGameTutorial() && Context::gameModel().isAllLevelsPassed()) _isTutorial = true;
  showArrow();
}

void EglButtonBar::showArrow() {
  Tweens& tweens = machine().tweens;
  tweens.killAll(*_arrow);
  _arrow->visible(Context::endGameLoopModel().showEndGameArrow() && Context::isOnline() && !_isTutorial);
  if (!_arrow->visible()) return;
  _arrow->x = _eglButton->x + _eglButton->width() / 2;
  _arrow->y = _eglButton->y - _arrow->height() / 2;
  tweens.to(*_arrow, 0.5, {{&_arrow->y, std::trunc(_arrow->y) - 10}}, {.repeat = -1, .yoyo = true});
}

void EglButtonBar::onPress() {
  EndlessLevel first;
  if (!Context::isOnline())
    return Context::dispatcher()->send(OpenAlertEvent::EGL_OFFLINE_ALERT, {.initObj = with(first)});
  if (std::exchange(_isTutorial, false)) showArrow();
  openLevel({first.levelNo}, OpenPanelEvent::LEVEL_START_PANEL_EGL);
}

}  // namespace game
