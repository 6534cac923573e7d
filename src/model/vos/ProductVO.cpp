#include "model/vos/ProductVO.h"

#include <cmath>

#include "core/utils/StringUtil.h"

using namespace platform;
using core::StringUtil;

namespace game {

ProductVO::ProductVO(const Value& row) {
  fromObject(row);
  if (locale.empty()) locale = "product_" + id;
  priceDisplay(row["price"].text());
}

void ProductVO::fields(Fields& f) {
  f("id", id), f("type", type), f("fb", fb), f("iOSId", iOSId), f("androidId", androidId);
  f("amazonId", amazonId), f("award", award), f("originalAward", originalAward), f("bonus", bonus);
  f("specialSale", specialSale), f("locale", locale), f("tag", tag), f("active", active);
}

void ProductVO::priceDisplay(const std::string& text) {
  _priceDisplay = StringUtil::trim(text);
  price = StringUtil::extractAmount(text);
  currency = StringUtil::extractCurrency(text);
  currencyCode = StringUtil::getCurrencyCode(currency);
  isCurrencyBeforePrice = StringUtil::isCurrencyBeforeAmount(text);
  cutOffPrice = roundHalfUp(100 * price * (1 + bonus / 100.0)) / 100;
  std::string amount = numberToText(cutOffPrice);
  cutOffPriceDisplay = isCurrencyBeforePrice ? currency + amount : amount + currency;
  if (std::isnan(price)) cutOffPriceDisplay.clear();  // "free"
}

}  // namespace game
