#include "view/shop/OfferPanel.h"

#include "controller/Context.h"
#include "core/managers/LangManager.h"

using namespace platform;

namespace game {

void OfferPanel::init() {
  transition = {{{{"x", _startPos.x}, {"y", _startPos.y}, {"scaleX", 0}, {"scaleY", 0}, {"alpha", 0.2}}}};
  ShopPanel::init();
}

void OfferPanel::addOffer(const ProductVO* product, const std::string& lives, const std::string& oldPrice,
                          const std::string& price) {
  const core::LangManager& lang = Context::langManager();
  addFrame(lang.getLang(_texts + "_title"));
  parts.text("txtBody", lang.getLang(_texts + "_body"));
  parts.text("txtFooter", lang.getLang(_texts + "_footer"));
  parts.frame("goalSupport", "panels/contentFrame");
  parts.picture("plus", "shop/plus");
  parts.picture("saleTag", "shop/saleTag");
  if (product) {
    productId = product->id;
    parts.picture("coinsPicture", "shop/coins5");
    parts.text("lblCoins", lang.getLang("panel_addCoins_title"));
    parts.text("txtCoins", std::to_string(product->award.whole()));
    parts.picture("livesPicture", "shop/lives3");
    parts.text("lblLives", lang.getLang("panel_addLives_title"));
    parts.text("txtLives", lives);
    parts.text("txtOldPrice", oldPrice);
    if (!oldPrice.empty()) parts.picture("crossLine", "shop/crossLine");
  }
  buyButton = parts.button("buyButton", "panels/okButton", {*this, [this] { buy(productId); }});
  parts.label(*buyButton, product ? price : lang.getLang("button_purchase"));
  buyButton->isEnabled(product);
}

}  // namespace game
