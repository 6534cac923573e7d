#pragma once

#include <string>

#include "platform/base/Value.h"

namespace game {

// Other games of the same makers, as the server names them.
class PromotionModel {
 public:
  using Value = platform::Value;
  inline static bool ENABLE_CROSS_PROMOTION = true;
  inline static std::string CROSS_PROMOTION_ENDPOINT,
      LIVES_CROSS_PROMOTION_ENDPOINT;  // where they are listed

  // {gamesOrder: keys, gamesList: {key: {gameName, picSmall, picMed, picBig, iosUrl, googleUrl, awsUrl}}}
  static void registerPromoData(const Value& data);  // without games that this phone's store lacks
  static bool hasPromoData() { return _promoData.isMap(); }
  static const Value& promotionsData() { return _promoData; }
  static const std::string& storePage(const Value& game);  // of this platform; empty when there is none
  static void registerLivesPromoData(const Value& data);   // also fetches its picture
  static bool hasLivesPromoData() { return _livesPromoData.isMap() && hasPromoData(); }  // it leads to them
  static const Value& livesPromotionsData() { return _livesPromoData; }  // {img_url, game_name}

  static bool shouldDisplay();  // after a level of the map

 private:
  inline static Value _promoData, _livesPromoData;
};

}  // namespace game
