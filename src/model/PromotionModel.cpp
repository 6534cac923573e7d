#include "model/PromotionModel.h"

#include <cmath>

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "core/utils/MathUtil.h"
#include "model/GameModel.h"
#include "model/UserModel.h"

namespace game {

void PromotionModel::registerLivesPromoData(const Value& data) {
  _livesPromoData = data;
  Context::assetsManager().loadPhoto(data["img_url"].text());
}

bool PromotionModel::shouldDisplay() {
  const Value& rule = Context::config()["PROMO_LEVELS"];
  if (!ENABLE_CROSS_PROMOTION || !Context::isOnline() || !Context::isMobile() || !hasPromoData())
    return false;
  if (!(Context::userModel().getMaxCompletedLevel() >= rule["showAfterLevel"].number())) return false;
  double games = Context::gameModel().gameSessionsCounter - rule["showFirstAfter"].number();
  double every = rule["showAfterGames"].number(0);
  bool due = games == 0 || (games > 0 && std::fmod(games, every) == 0);
  return due && core::MathUtil::flipCoin(rule["showChance"].number());
}

}  // namespace game
