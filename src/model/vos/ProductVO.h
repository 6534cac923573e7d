#pragma once

#include <string>
#include <string_view>

#include "core/vos/GenericVO.h"

namespace game {

// A pack that the shop offers.
class ProductVO : public core::GenericVO {
 public:
  static constexpr std::string_view COINS_TYPE = "coins", CASH_TYPE = "cash", LIVES_TYPE = "lives",
                                    SPECIAL_OFFER_TYPE = "specialOffer", SPECIAL_SALE_TYPE = "special_sale";

  std::string id, type;
  bool fb = false;                         // offered on the page
  std::string iOSId, androidId, amazonId;  // its names in the stores; a store without one doesn't offer it
  Value award;                             // an amount of money, or the name of a pack of lives
  int originalAward = 0;                   // before the sale
  int bonus = 0;                           // percent
  std::string specialSale;                 // the id of the special sale that begins when this pack is bought
  std::string locale;                      // key of the description
  std::string tag;                         // the name of a mark on it
  bool active = true;                      // can be bought now

  explicit ProductVO(const Value& row = {});
  void fields(Fields& f) override;

  // The price as it is shown, and what is read out of it.
  const std::string& priceDisplay() const { return _priceDisplay; }
  void priceDisplay(const std::string& text);
  double price = 0;
  std::string currency, currencyCode;
  bool isCurrencyBeforePrice = true;
  double cutOffPrice = 0;          // what it would cost without the bonus, shown crossed out
  std::string cutOffPriceDisplay;  // empty where the price isn't a number

 private:
  std::string _priceDisplay;
};

}  // namespace game
