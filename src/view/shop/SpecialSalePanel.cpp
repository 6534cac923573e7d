#include "view/shop/SpecialSalePanel.h"

#include "controller/Context.h"
#include "core/managers/LangManager.h"
#include "core/utils/StringUtil.h"
#include "events/ProfileEvent.h"
#include "model/LivesModel.h"
#include "model/ProductsModel.h"
#include "model/ProfileModel.h"

using namespace platform;

namespace game {

void SpecialSalePanel::createChildren() {
  auto sale = Context::productsModel().getProductById(Context::profileModel().getSaleId());
  if (sale)
    addOffer(sale.get(), Context::langManager().getLang("product_" + sale->id),
             std::to_string(sale->originalAward), sale->priceDisplay());
  else
    addOffer(nullptr, "", "", "");
  _txtTimer = parts.text("txtTimer", "");
  onTick();
  Context::dispatcher()->on<&SpecialSalePanel::onTick>(ProfileEvent::SALE_COOLDOWN_TICK, *this);
  OfferPanel::createChildren();
}

void SpecialSalePanel::onTick() {
  _txtTimer->text(core::StringUtil::mmssFormatTime(Context::profileModel().getSaleCooldown()));
}

// Closes when the server has said which lives the player has now, or hasn't answered.
void SpecialSalePanel::onPurchase(const ProductVO& product) {
  if (product.id != productId) return;
  showWaiting();
  Context::livesModel().getLives({*this, [this] { close(); }});
  Context::profileModel().disableSpecialSale(product.id);
  tellPurchase(product.type, product.id);
}

}  // namespace game
