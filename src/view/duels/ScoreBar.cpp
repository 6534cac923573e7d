#include "view/duels/ScoreBar.h"

#include "controller/Context.h"
#include "core/managers/LangManager.h"
#include "events/ScoreEvent.h"
#include "model/GameModel.h"
#include "model/vos/PlayerActionVO.h"
#include "platform/Machine.h"
#include "util/Pivot.h"
#include "view/parts/Parts.h"

using namespace platform;

namespace game {

void ScoreBar::made() {
  Container::made();
  _txtScore = Parts(*this, "ScoreBarT").text("txtScore", "");
  pivotToMiddle(*_txtScore);
  show(0);
  Dispatcher& root = *Context::dispatcher();
  if (_isBot)
    root.on(GameEvent::BOT_MAKE_ACTION,
            {*this, [this](const GameEvent& event) { show(event.action->scores); }});
  else
    root.on(ScoreEvent::TSCORE_UPDATE, {*this, [this] { show(Context::gameModel().score()); }});
  root.on<&ScoreBar::pulse>(GameEvent::BEGIN_T_UI_LEVEL_END_ANIMATION, *this);
}

void ScoreBar::show(int score) {
  _txtScore->text(Context::langManager().getLang("score_label") + " " + std::to_string(score));
}

void ScoreBar::pulse() {
  machine().tweens.to(*_txtScore, 0.67, {{&_txtScore->scaleX, 1.2}, {&_txtScore->scaleY, 1.2}},
                      {.delay = 1, .repeat = 3, .yoyo = true});
}

}  // namespace game
