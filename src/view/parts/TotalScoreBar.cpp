#include "view/parts/TotalScoreBar.h"

#include "controller/Context.h"
#include "core/managers/LangManager.h"
#include "events/UserEvent.h"
#include "model/UserModel.h"
#include "view/parts/Parts.h"

using namespace platform;

namespace game {

void TotalScoreBar::made() {
  Container::made();
  Parts parts(*this, "TotalScoreBar");
  parts.picture("totalScoreBar", "bars/totalScoreBar");
  _txtTotalScore = parts.text("txtTotalScore", "");
  parts.text("lblTotalScore", Context::langManager().getLang("totalScore_label"));
  update();
  Context::dispatcher()->on<&TotalScoreBar::update>(UserEvent::USER_DATA_CHANGE, *this);
}

void TotalScoreBar::update() { _txtTotalScore->text(std::to_string(Context::userModel().getOverallScore())); }

}  // namespace game
