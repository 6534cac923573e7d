#include "model/PromotionModel.h"

#include <cmath>

#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "core/managers/AssetsManager.h"
#include "core/utils/DisplayUtil.h"
#include "core/utils/MathUtil.h"
#include "model/GameModel.h"
#include "model/UserModel.h"

namespace game {

const std::string& PromotionModel::storePage(const Value& game) {
  const std::string& platform = SetupMap::PLATFORM;
  const char* page = platform == core::DisplayUtil::ANDROID_SYSTEM  ? "googleUrl"
                     : platform == core::DisplayUtil::AMAZON_SYSTEM ? "awsUrl"
                                                                    : "iosUrl";
  return game[page].text();
}

void PromotionModel::registerPromoData(const Value& data) {
  Value order = data["gamesOrder"];
  for (int i = int(order.items().size()); i-- > 0;)
    if (storePage(data["gamesList"][order[i].text()]).empty()) order.erase(i);
  _promoData = order.items().empty() ? Value() : data;
}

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
