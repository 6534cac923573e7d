#pragma once

#include "core/ui/Button.h"
#include "platform/time/Clock.h"

namespace game {

// Tips of buttons on phones: a short press does what the button is for, a finger that rests on it shows the
// tip. In the page the tip shows with each press.
class HoldTips : public platform::Owner {
 public:
  // Makes a button's tip, and puts it in its place.
  using MakeTip = platform::Call<const core::Button&, std::shared_ptr<platform::Node>&>;
  explicit HoldTips(MakeTip makeTip) : _makeTip(std::move(makeTip)) {}

  void watch(core::Button& button);
  void clear();  // hides the tip, also one that is about to show

 private:
  void onTouch(const platform::TouchEvent& event, core::Button& button);
  void show(core::Button& button);

  MakeTip _makeTip;
  const core::Button* _touched = nullptr;  // where the finger is
  std::shared_ptr<platform::Node> _tip;
  platform::Clock::Id _timer = 0;  // until the tip shows, or goes
};

}  // namespace game
