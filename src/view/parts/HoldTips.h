#pragma once

#include "core/ui/Button.h"
#include "platform/time/Clock.h"

namespace game {

// Some buttons that explain themselves: a short press does what the button is for, a finger that rests on it
// asks what that is. In the page, where a press takes no patience, the tip shows with it.
class HoldTips : public platform::Owner {
 public:
  // Makes the tip of a button, and puts it in its place.
  using MakeTip = platform::Call<const core::Button&, std::shared_ptr<platform::Node>&>;
  explicit HoldTips(MakeTip makeTip) : _makeTip(std::move(makeTip)) {}

  void watch(core::Button& button);
  void clear();  // no tip, and none on its way

 private:
  void onTouch(const platform::TouchEvent& event, core::Button& button);
  void show(core::Button& button);

  MakeTip _makeTip;
  const core::Button* _touched = nullptr;  // where the finger is
  std::shared_ptr<platform::Node> _tip;
  platform::Clock::Id _timer = 0;  // until it shows, or goes
};

}  // namespace game
