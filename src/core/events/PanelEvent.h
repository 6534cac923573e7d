#pragma once

#include "platform/base/Dispatcher.h"

namespace core {

class Panel;

// The life of a panel, told by itself; what bubbles is heard up to the game's root.
struct PanelEvent {
  using Type = platform::EventType<PanelEvent>;
  static constexpr Type ON_CREATE{"onPanelCreate", true};
  static constexpr Type ON_CONTENT_READY{"onContentReady", true};
  static constexpr Type ON_CLOSE{"onPanelClose", true};
  static constexpr Type ON_REMOVE{"onPanelRemove", true};
  static constexpr Type ON_OPEN_TRANSITION_COMPLETE{"onOpenTransitionComplete"};
  static constexpr Type ON_CLOSE_TRANSITION_START{"onCloseTransitionStart"};

  // Nobody sends these. Of a new stage size a panel hears by `onResize`.
  static constexpr Type ON_STAGE_RESIZE{"onStageResize"};
  static constexpr Type SHOW_LOADING_PANEL{"showLoadingPanel"};
  static constexpr Type HIDE_LOADING_PANEL{"hideLoadingPanel"};

  Panel* panel = nullptr;
};

}  // namespace core
