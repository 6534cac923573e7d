#include "view/screens/PromotionScreen.h"

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"

namespace game {

void PromotionScreen::registerLivesPromoData(const Value& data) {
  _livesPromoData = data;
  Context::assetsManager().loadPhoto(data["img_url"].text());
}

}  // namespace game
