#include "view/panels/SendLivesPanel.h"

#include "controller/Context.h"
#include "core/utils/MathUtil.h"
#include "model/FriendsModel.h"
#include "model/GameModel.h"
#include "model/UserModel.h"

namespace game {

bool SendLivesPanel::shouldDisplay() {
  const platform::Value& rule = Context::config()["SEND_LIVES_LEVELS"];
  int afterGames = rule["showAfterGames"].whole();
  return Context::isFBConnected() && afterGames > 0 &&
         Context::gameModel().gameSessionsCounter % afterGames == 0 &&
         Context::friendsModel().areFriendsForLives() && Context::userModel().getMaxCompletedLevel() >= 3 &&
         core::MathUtil::flipCoin(rule["showChance"].number());
}

}  // namespace game
