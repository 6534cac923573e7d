#include "view/shop/CurrencyItem.h"

#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "core/managers/LangManager.h"
#include "events/ProductEvent.h"
#include "view/parts/Parts.h"

using namespace platform;

namespace game {

void CurrencyItem::made() {
  Container::made();
  Parts parts(*this, "CurrencyItem");
  auto back = parts.picture("support", "shop/currencyItemBg");
  parts.picture("picture", "shop/" + _currency + std::to_string(_no + 1));
  auto award = parts.text("txtAward", std::to_string(_product->award.whole()));
  if (_product->bonus <= 0 || SetupMap::FACEBOOK_SALE_MODE)
    core::AlignUtil::middle(*back, *award);  // nothing stands below it
  addBonus();
  _buyButton = parts.button("buyButton", "panels/smallGreenButton", {*this, [this] { onBuy(); }});
  parts.label(*_buyButton, _product->priceDisplay());
  Context::dispatcher()->on<&CurrencyItem::update>(ProductEvent::PRODUCTS_LOADED, *this);
  update();
}

void CurrencyItem::update() {
  alpha = active() ? 1 : 0.6;
  buyEnabled(true);
}

// On a sale day a label tells of it. Phones have no room for the price without the bonus.
void CurrencyItem::addBonus() {
  Parts parts(*this, "CurrencyItem");
  if (int sale = SetupMap::FACEBOOK_SALE_MODE) {
    constexpr const char* labels[] = {"vdaylabel", "bfdaylabel", "sdaylabel", "regulardaylabel"};
    if (sale > 0 && sale <= 4) parts.picture("saleLabel", std::string("panels/") + labels[sale - 1]);
  } else if (_product->bonus > 0) {
    parts.text("txtSave", Context::langManager().getLang("panel_addCoins_save", _product->bonus));
  }
  if (_product->bonus <= 0 || _product->cutOffPriceDisplay.empty() || Context::isMobile()) return;
  parts.text("txtOldPrice", _product->cutOffPriceDisplay);
  parts.picture("crossLine", "shop/crossLine");
}

void CurrencyItem::onBuy() { send(ProductEvent::REQUEST_PRODUCT_BUY, {.productId = _product->id}); }

}  // namespace game
