#include "view/shop/AddCurrencyPanel.h"

#include "ads/AdManager.h"
#include "ads/AdvertStats.h"
#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "core/managers/LangManager.h"
#include "core/utils/ObjectUtil.h"
#include "events/OpenPanelEvent.h"
#include "model/GameModel.h"
#include "model/ProductsModel.h"
#include "model/ProfileModel.h"
#include "model/UserModel.h"
#include "util/Offline.h"

using namespace platform;

namespace game {
namespace {

int advertCoins() {
  auto trigger = Context::adManager().getTriggerByName(AdTriggerVO::ADD_GEMS);
  return trigger ? core::ObjectUtil::toInt(trigger->awards["coins"]) : 0;
}

void giveAdvertCoins() {
  int coins = advertCoins();
  Context::userModel().alterCoins(coins);
  AdvertStats::addAward("add_coins", Value::map({{"app_version", SetupMap::BUILD_VERSION},
                                                 {"currency_name", UserModel::COINS_CURRENCY},
                                                 {"currency_val", coins},
                                                 {"currency_type", UserModel::CASH_CURRENCY}}));
  Context::callsMap().sendStatsEvents();
}

}  // namespace

void AddCurrencyPanel::createChildren() {
  if (int sale = SetupMap::FACEBOOK_SALE_MODE) decorate(sale);  // first, so that it stands behind the frame
  _currency =
      initObj.text() == UserModel::COINS_CURRENCY ? UserModel::COINS_CURRENCY : UserModel::CASH_CURRENCY;
  addFrame(title());
  addPackages();
  addBadge("goodValue");
  addBadge("bestValue");
  if (Context::adManager().offers(AdTriggerVO::ADD_GEMS))
    addAdvert("+" + std::to_string(advertCoins()), "bars/coin", AdTriggerVO::ADD_GEMS,
              {Context::userModel(), &giveAdvertCoins});
  ShopPanel::createChildren();
  Context::gameModel().pauseGame();
}

void AddCurrencyPanel::decorate(int sale) {
  parts.picture("canopy", "shop/canopy");
  if (sale > 2) return;
  std::string balloons = "shop/balloons" + std::to_string(sale);
  parts.picture("balloonsLeft", balloons);
  parts.picture("balloonsRight", balloons);
}

std::string AddCurrencyPanel::title() const {
  const core::LangManager& lang = Context::langManager();
  if (int sale = SetupMap::FACEBOOK_SALE_MODE)
    return lang.getLang("panel_salesday_title" + std::to_string(sale));
  return lang.getLang(_currency == UserModel::COINS_CURRENCY ? "panel_addCoins_title"
                                                             : "panel_addCash_title");
}

void AddCurrencyPanel::addPackages() {
  auto list = parts.group("packages", core::Group::VERTICAL_LAYOUT);
  const ProductsModel& products = Context::productsModel();
  for (const auto& product :
       _currency == UserModel::COINS_CURRENCY ? products.coinsProducts() : products.cashProducts()) {
    _items.push_back(list->add(make<CurrencyItem>(int(_items.size()), product, _currency)));
    _items.back()->on<&AddCurrencyPanel::onBuy>(ProductEvent::REQUEST_PRODUCT_BUY, *this);
  }
}

void AddCurrencyPanel::addBadge(const char* place) {
  std::string name = place;
  auto badge = parts.button(name, "shop/" + name, {}, "panel_addCoins_" + name);
  badge->touchable = false;
}

void AddCurrencyPanel::allowBuying(bool value) {
  for (const auto& item : _items) item->buyEnabled(value);
}

void AddCurrencyPanel::onPurchase(const ProductVO& product) {
  bool startsSale = product.type == ProductVO::COINS_TYPE && ProductsModel::SPECIAL_SALE_ENABLED &&
                    !product.specialSale.empty();
  if (startsSale) {
    Context::profileModel().enableSpecialSale(product.specialSale);
    if (Context::isOnline())
      Context::dispatcher()->send(OpenPanelEvent::SPECIAL_SALE_PANEL);
    else
      tellOffline();
  }
  close();
  tellPurchase(product.type, product.id, product.award);
}

void AddCurrencyPanel::close(Call<> onClose) {
  Context::gameModel().resumeGame();
  ShopPanel::close(std::move(onClose));
}

}  // namespace game
