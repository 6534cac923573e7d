#pragma once

#include <string>
#include <string_view>

#include "core/ui/Screen.h"
#include "platform/display/Touch.h"

namespace game {

// Other games of the same makers: a row of pictures to swipe through, `initObj`'s `spotlightGame` first.
class PromotionScreen : public core::Screen {
 public:
  using Value = platform::Value;
  static constexpr double SWIPE_THRESHOLD = 16;  // a shorter touch is a tap
  static constexpr double SWIPE_OFFSET = 130;    // pulled so far, the row turns

  static void toFront(std::string_view game);  // in the order of the games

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

  std::shared_ptr<platform::Node> _background, _closeButton, _heart;
  std::vector<std::shared_ptr<platform::Node>> _headings;  // keep to the middle
  std::shared_ptr<platform::Container> _banners;           // the row, in the games' order
  std::vector<std::string> _pictures;                      // of the banners, by their addresses
  int _page = 0;                                           // whose banner stands in the middle
  bool _swiping = false;
};

}  // namespace game
