#include "view/duels/TournamentCooldownTimer.h"

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LayoutManager.h"
#include "core/utils/StringUtil.h"
#include "view/parts/Parts.h"

using namespace platform;

namespace game {

void TournamentCooldownTimer::made() {
  Container::made();
  Parts parts(*this, "TournamentCooldownTimer");
  parts.picture("meter", "tourney/timerDisc")->alpha = 0.25;  // the clock's face
  _meter = add(make<core::CircularProgress>(Context::assetsManager().getTexture("tourney/timerDisc"), true));
  core::LayoutManager::apply(*_meter, "TournamentCooldownTimer.meter");
  _txtTime = parts.text("txtTime", "");
  time(0);
}

void TournamentCooldownTimer::time(int seconds) {
  _txtTime->text(core::StringUtil::mmssFormatTime(seconds));
  int whole = Context::config()["TOURNAMENT_PARAMS"]["cooldown"].whole();
  _meter->value(whole > 0 ? double(seconds) / whole : 0);
}

}  // namespace game
