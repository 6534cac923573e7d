#pragma once

#include <string>
#include <string_view>

#include "core/ui/Screen.h"
#include "platform/display/Touch.h"

namespace game {

// Other games of the same makers: what is known of them, and a row of their pictures to swipe through. It may
// open with one of them in front, `initObj`'s `spotlightGame`.
class PromotionScreen : public core::Screen {
 public:
  using Value = platform::Value;
  inline static bool ENABLE_CROSS_PROMOTION = false;
  inline static std::string CROSS_PROMOTION_ENDPOINT,
      LIVES_CROSS_PROMOTION_ENDPOINT;  // where they are listed
  static constexpr double SWIPE_THRESHOLD = 16, SWIPE_OFFSET = 130;

  // {gamesOrder: keys, gamesList: {key: {gameName, picSmall, picMed, picBig, iosUrl, googleUrl, awsUrl}}}
  static void registerPromoData(const Value& data) { _promoData = data; }
  static bool hasPromoData() { return _promoData.isMap(); }
  static const Value& promotionsData() { return _promoData; }
  static void registerLivesPromoData(const Value& data);  // also fetches its picture
  static bool hasLivesPromoData() { return _livesPromoData.isMap(); }
  static const Value& livesPromotionsData() { return _livesPromoData; }  // {img_url, game_name}

  static bool shouldDisplay(int levelNo, int oldStars);    // after a level of the map
  static void toFront(std::string_view game);              // in the order of all
  static const std::string& storePage(const Value& game);  // of this platform; empty when there is none

  void show(const Value& initObj = {}) override;
  void hide() override;

 private:
  void createChildren();
  void addHeading();
  std::shared_ptr<platform::Container> makeBanner(const Value& game);
  void onResize();
  void onTouch(const platform::TouchEvent& event);
  void currentPage(int page);
  void onTap();
  void onClose();

  inline static Value _promoData, _livesPromoData;
  std::shared_ptr<platform::Node> _background, _closeButton, _heart;
  std::vector<std::shared_ptr<platform::Node>> _headings;  // keep to the middle
  std::shared_ptr<platform::Container> _banners;           // the row, in the games' order
  std::vector<std::string> _pictures;                      // of the banners, by their addresses
  int _page = 0;                                           // whose banner stands in the middle
  bool _swiping = false;
};

}  // namespace game
