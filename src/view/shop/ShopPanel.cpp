#include "view/shop/ShopPanel.h"

#include "ads/AdManager.h"
#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "core/utils/AlignUtil.h"
#include "core/utils/ObjectUtil.h"
#include "model/ProductsModel.h"
#include "model/UserModel.h"
#include "platform/Machine.h"
#include "util/Offline.h"
#include "util/Spin.h"

using namespace platform;

namespace game {
namespace {

constexpr Rect ADVERT_ICON{170, 15, 38, 38};  // on the advert's button, behind the label

}  // namespace

void ShopPanel::made() {
  Panel::made();
  Context::dispatcher()->on<&ShopPanel::onPaymentSuccess>(ProductEvent::PAYMENT_SUCCESS, *this);
}

void ShopPanel::onDispose() {
  machine().clock.cancel(_timeout);
  Panel::onDispose();
}

void ShopPanel::addFrame(const std::string& title) {
  parts.headline(*parts.frame("support", "panels/panelBack2"), title);
  closeButton = parts.button("closeButton", "panels/closeButton", {*this, [this] { close(); }});
}

// `onEarned` runs when the advert has been watched, also when the panel has closed meanwhile.
void ShopPanel::addAdvert(const std::string& label, const char* icon, std::string_view trigger,
                          Call<> onEarned) {
  auto onPress = [this, trigger, onEarned] {
    advertButton->visible(false);
    Context::adManager().tryToShowAd(Value::map({{"trigger", trigger}}), onEarned);
  };
  advertButton = parts.button("advButton", "shop/advertButton", {*this, onPress});
  parts.label(*advertButton, label);
  auto picture = advertButton->container().add(make<Image>(Context::assetsManager().getTexture(icon)));
  core::AlignUtil::fit(ADVERT_ICON, *picture);
}

// The answer may come before `purchaseProduct` returns.
void ShopPanel::buy(const std::string& productId) {
  if (!Context::isOnline()) return tellOffline();
  if (PAYMENT_TIMEOUT > 0) {
    machine().clock.cancel(_timeout);
    _timeout = machine().clock.after(PAYMENT_TIMEOUT, {*this, [this] { closeButton->isEnabled(true); }});
  }
  closeButton->isEnabled(false);
  allowBuying(false);
  _isSelling = true;
  Context::productsModel().purchaseProduct(productId);
}

void ShopPanel::showWaiting() {
  auto sign = add(make<Image>(Context::assetsManager().getTexture("panels/indicator")));
  core::AlignUtil::scale(*sign, 2);
  core::AlignUtil::centerMiddle(*child("support"), *sign);
  spin(*sign, 1);
}

void ShopPanel::onPaymentSuccess(const ProductEvent& event) {
  if (auto product = Context::productsModel().getProductById(event.productId)) onPurchase(*product);
}

void ShopPanel::tellPurchase(std::string_view type, const std::string& productId, const Value& award) {
  if (!std::exchange(_isSelling, false)) return;
  const UserModel& user = Context::userModel();
  CallsMap& calls = Context::callsMap();
  calls.addStatsEvent("buyer_stats", Value::map({{"uid", user.userId()},
                                                 {"package_type", type},
                                                 {"package_id", core::ObjectUtil::toInt(productId)},
                                                 {"max_level", user.nextLevel()}}));
  if (!award.isNone())
    calls.addStatsEvent("purchase_award", Value::map({{"currencyType", type}, {"currencyAward", award}}));
  calls.sendStatsEvents();
}

}  // namespace game
