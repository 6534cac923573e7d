#include "model/ProductsModel.h"

#include <algorithm>

#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "core/service/ServerQueue.h"
#include "events/ProductEvent.h"
#include "model/HelpersModel.h"
#include "model/LevelsModel.h"
#include "model/LivesModel.h"
#include "model/UserModel.h"
#include "platform/Machine.h"
#include "platform/extensions/Extensions.h"

using namespace platform;

namespace game {
namespace {

bool isOffered(const ProductVO& product) {
  const std::string& platform = SetupMap::PLATFORM;
  return SetupMap::MOBILE_SIMULATOR_TESTING || (platform == "iOS" && !product.iOSId.empty()) ||
         (platform == "Android" && !product.androidId.empty()) ||
         (platform == "Amazon" && !product.amazonId.empty()) || (platform == "FB" && product.fb);
}

}  // namespace

void ProductsModel::loadProducts(const Value& table) {
  struct Group {
    const char* name;
    std::string_view type;
  };
  _products.clear();
  for (auto [name, type] :
       {Group{"coins", ProductVO::COINS_TYPE}, Group{"cash", ProductVO::CASH_TYPE},
        Group{"lives", ProductVO::LIVES_TYPE}, Group{"special_offers", ProductVO::SPECIAL_OFFER_TYPE},
        Group{"special_sale", ProductVO::SPECIAL_SALE_TYPE}}) {
    if (type == ProductVO::SPECIAL_SALE_TYPE && !SPECIAL_SALE_ENABLED) continue;
    for (const Value& row : table[name].items()) {
      auto product = std::make_shared<ProductVO>(row);
      product->type = type;
      _products.push_back(std::move(product));
    }
  }
  for (const auto& [id, percent] : table["bonuses"][SetupMap::PLATFORM].entries())
    if (ProductPtr product = getProductById(id)) take(percent, product->bonus);
  for (const auto& [tag, id] : table["tags"][SetupMap::PLATFORM].entries())
    if (ProductPtr product = getProductById(id.text())) product->tag = tag;
}

ProductsModel::Products ProductsModel::offered(std::string_view type) const {
  Products found;
  std::ranges::copy_if(_products, std::back_inserter(found), [type](const ProductPtr& product) {
    return product->type == type && isOffered(*product);
  });
  return found;
}

ProductsModel::ProductPtr ProductsModel::getProductById(std::string_view id) const {
  auto found = std::ranges::find(_products, id, &ProductVO::id);
  return found == _products.end() ? nullptr : *found;
}

void ProductsModel::activate(std::string_view id, bool active) {
  ProductPtr product = getProductById(id);
  if (product && std::exchange(product->active, active) != active)
    Context::dispatcher()->send(ProductEvent::PRODUCTS_LOADED);
}

// The server gives the same when it gets the call.
void ProductsModel::grant(const ProductVO& product) {
  UserModel& user = Context::userModel();
  LivesModel& lives = Context::livesModel();
  if (product.type == ProductVO::LIVES_TYPE) return lives.takePackage(product.award.text());
  HelpersModel& helpers = Context::helpersModel();
  bool isCash = product.type == ProductVO::CASH_TYPE;
  (isCash ? helpers.buyAfterCashPurchase : helpers.buyAfterCoinsPurchase) = true;
  if (isCash) return user.alterCash(product.award.whole());
  user.alterCoins(product.award.whole());
  if (product.type != ProductVO::COINS_TYPE) lives.takePackage(LivesModel::DAY_PACKAGE);
}

// The pack is granted here and not by panels: several may be open, or none any more.
void ProductsModel::purchaseProduct(const std::string& id) {
  ProductPtr product = getProductById(id);
  if (!product) return;
  {
    core::ServerQueue::Together paidAndGot(Context::serverQueue());
    Context::serverQueue().enqueueCall("UserService", "purchaseProduct", {id});
    grant(*product);
  }
  Context::dispatcher()->send(ProductEvent::PAYMENT_SUCCESS, {.productId = id});
  if (std::exchange(SetupMap::IS_BUYER, true)) return;
  const UserModel& user = Context::userModel();
  Context::levelsModel().splitMoves(std::max(user.getMaxCompletedLevel(), user.currentLevel));
}

const std::string& ProductsModel::getAttributionDeviceId() {
  if (_attributionDeviceId.empty() && SetupMap::PLATFORM != "OtherOS" && machine().extensions)
    _attributionDeviceId = machine().extensions->tracker->deviceId();
  return _attributionDeviceId;
}

}  // namespace game
