#pragma once

#include <string>

#include "platform/base/Dispatcher.h"
#include "platform/base/Fields.h"

namespace core {

class Screen;

// Changes of the screen, and edges that a scrolling sheet has met.
struct ScreenEvent {
  using Type = platform::EventType<ScreenEvent>;
  static constexpr Type ON_SHOW{"onShow"};
  static constexpr Type ON_HIDE{"onHide"};
  static constexpr Type CHANGE_SCREEN{"changeScreen"};
  static constexpr Type POP_SCREEN{"popScreen"};
  static constexpr Type RESIZE{"resize"};  // the stage has a new size: views lay themselves out again
  static constexpr Type CONTENT_BOUNDS_ADJUSTED{"ScreenEvent::contentBoundsAdjusted"};

  std::string screenName;
  platform::Value initObj;  // for the screen's `show`
  bool fading = false;
  double delay = platform::notGiven;     // seconds that the old screen stays; not given: it goes first
  int vBoundsCode = 0, hBoundsCode = 0;  // 1: the sheet's top edge, -1: its bottom edge
  Screen* screen = nullptr;

  void fields(platform::Fields& f) {
    f("screenName", screenName), f("initObj", initObj), f("fading", fading), f("delay", delay);
    f("vBoundsCode", vBoundsCode), f("hBoundsCode", hBoundsCode);
  }
};

}  // namespace core
