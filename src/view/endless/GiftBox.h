#pragma once

#include "platform/animation/TimelineClip.h"
#include "platform/display/Touch.h"
#include "platform/time/Clock.h"

namespace game {

// A gift on the way through a set. A finger that rests on it sees what is inside.
class GiftBox : public platform::Owner {
 public:
  // `holder` shows the tip.
  GiftBox(platform::Container& holder, const platform::TimelineClip& thermometer, int number);

  std::shared_ptr<platform::Node> view;  // null when the clip has none

 protected:
  void made() override;
  void onDispose() override;

 private:
  void onTouch(const platform::TouchEvent& event);
  void showTooltip();
  void removeTooltip();

  platform::Container& _holder;
  int _number;  // from 1
  std::shared_ptr<platform::Node> _toolTip;
  platform::Clock::Id _timer = 0;  // until the tip shows, or goes
};

}  // namespace game
