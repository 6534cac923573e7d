#include "view/duels/TournamentTimer.h"

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "core/managers/LangManager.h"
#include "core/utils/StringUtil.h"
#include "events/GameEvent.h"
#include "view/parts/Parts.h"

namespace game {

void TournamentTimer::made() {
  Container::made();
  Parts parts(*this, "TournamentTimer");
  parts.picture("support", "panels/tTimerBg");
  parts.text("tfTitle", Context::langManager().getLang("tournament_waiting_opponent"));
  _txtTime = parts.text("tfTimer", "");
  touchable = false;
  visible(false);
  Context::dispatcher()->on<&TournamentTimer::onTick>(GameEvent::TOURNAMENT_TIMER_TICK, *this);
}

void TournamentTimer::onTick(const GameEvent& event) {
  if (event.isBot != _isBot) return;
  visible(true);
  _txtTime->text(core::StringUtil::mmssFormatTime(event.seconds));
}

}  // namespace game
