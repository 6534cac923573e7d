#include "view/shop/DealsPanel.h"

#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "core/managers/LangManager.h"
#include "model/DailyBonusModel.h"
#include "model/LivesModel.h"
#include "model/ProductsModel.h"

using namespace platform;

namespace game {

void DealsPanel::createChildren() {
  if (initObj["shownAutomatically"].boolean()) Context::dailyBonusModel().dealsShownAutomatically = true;
  auto offers = Context::productsModel().specialOffers();
  const ProductVO* offer = offers.empty() ? nullptr : offers[0].get();
  const core::LangManager& lang = Context::langManager();
  addOffer(offer, lang.getLang("timeLeft_hours", 24), offer ? offer->cutOffPriceDisplay : "",
           offer ? offer->priceDisplay() : "");
  if (!SetupMap::DEAL_ALLOWED) buyButton->isEnabled(false);
  OfferPanel::createChildren();
}

void DealsPanel::onPurchase(const ProductVO& product) {
  if (product.id == productId) {
    Context::livesModel().getLives();
    SetupMap::DEAL_ALLOWED = false;
    Context::dispatcher()->send(ProductEvent::DEAL_SUCCEED);
    tellPurchase(product.type, product.id);
  }
  close();
}

}  // namespace game
