#include "model/ProductsModel.h"

#include "controller/SetupMap.h"
#include "tests/support/PlayerWorld.h"

using namespace game;
using platform::Value;

namespace {

TEST(ProductVO, ReadsPrices) {
  struct Case {
    const char* text;
    double price;
    const char *code, *cutOff;
  };
  for (auto [text, price, code, cutOff] : {Case{" $4.99", 4.99, "USD", "$5.99"},
                                           {"4,99 €", 4.99, "EUR", "5.99€"},
                                           {"¥120", 120, "JPY", "¥144"},
                                           {"1.250,50 kr", 1250.5, "kr", "1500.6kr"}}) {
    ProductVO product(Value::map({{"id", "1"}, {"price", text}, {"bonus", 20}}));
    EXPECT_EQ(product.price, price) << text;
    EXPECT_EQ(product.currencyCode, code) << text;
    EXPECT_EQ(product.cutOffPriceDisplay, cutOff) << text;
    EXPECT_EQ(product.locale, "product_1");
  }
  EXPECT_EQ(ProductVO(Value::map({{"price", "free"}, {"bonus", 20}})).cutOffPriceDisplay, "");
}

struct ProductsModelTest : PlayerWorld {};

TEST_F(ProductsModelTest, OffersWhatThePlatformHas) {
  ProductsModel& products = Context::productsModel();
  auto pack = [](const char* id, const char* store) { return Value::map({{"id", id}, {store, "s"}}); };
  Value table = Value::map({{"coins", Value::list({pack("1", "iOSId"), pack("2", "androidId")})},
                            {"special_sale", Value::list({pack("3", "iOSId")})},
                            {"bonuses", Value::map({{"iOS", Value::map({{"1", 25}, {"9", 5}})}})},
                            {"tags", Value::map({{"iOS", Value::map({{"best", "1"}})}})}});
  SetupMap::PLATFORM = "iOS";
  SetupMap::MOBILE_SIMULATOR_TESTING = false;
  products.loadProducts(table);
  ASSERT_EQ(products.coinsProducts().size(), 1);
  EXPECT_EQ(products.coinsProducts()[0]->bonus, 25);
  EXPECT_EQ(products.coinsProducts()[0]->tag, "best");
  EXPECT_EQ(products.getProductById("3"), nullptr);
  ProductsModel::SPECIAL_SALE_ENABLED = true;
  products.loadProducts(table);
  EXPECT_TRUE(products.getProductById("3"));
  products.purchaseProduct("1");
  EXPECT_TRUE(SetupMap::IS_BUYER);
}

}  // namespace
