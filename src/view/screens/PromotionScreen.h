#pragma once

#include <string>

#include "core/ui/Screen.h"

namespace game {

// Other games of the same makers.
class PromotionScreen : public core::Screen {
 public:
  using Value = platform::Value;
  inline static bool ENABLE_CROSS_PROMOTION = false;
  inline static std::string CROSS_PROMOTION_ENDPOINT,
      LIVES_CROSS_PROMOTION_ENDPOINT;  // where they are listed

  static void registerPromoData(const Value& data) { _promoData = data; }
  static bool hasPromoData() { return _promoData.isMap(); }
  static void registerLivesPromoData(const Value& data);  // also fetches its picture
  static bool hasLivesPromoData() { return _livesPromoData.isMap(); }

  static bool shouldDisplay(int levelNo, int oldStars);  // after a level of the map

 private:
  inline static Value _promoData, _livesPromoData;
};

}  // namespace game
