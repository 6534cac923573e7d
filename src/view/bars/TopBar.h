#pragma once

#include "core/ui/Button.h"
#include "core/ui/ToolTip.h"
#include "platform/time/Clock.h"

namespace game {

// The strip at the top of a phone's level. It has two pages side by side, the goals and the boosters, and on
// each a tab that leads to the other. What stands on them the game screen puts in. Lessons may lock the tabs.
class TopBar : public platform::Container {
 public:
  static double pageWidth();
  // The wood behind a page, up to the stage's upper edge.
  static std::shared_ptr<platform::NineSlice> makeSupport();
  static void placeSupport(platform::NineSlice& support, double page = 0);

 protected:
  void made() override;
  void onDispose() override;

 private:
  using Open = void (TopBar::*)();
  std::shared_ptr<core::Button> addTab(const char* texture, const char* tip, Open open);
  void place();
  void onTouch(const platform::TouchEvent& event, core::Button& tab, const char* tip, Open open);
  void showTip(const core::Button& tab, const char* tip);
  void hideTip();
  void showBoosters();
  void showTasks();
  void lock() { _locked = true; }
  void unlock() { _locked = false; }

  bool _locked = false, _showsBoosters = false;
  std::shared_ptr<platform::NineSlice> _support;  // of the boosters' page
  std::shared_ptr<core::Button> _btnBoosters, _btnTasks;
  double _touchStartTime = 0;
  platform::Clock::Id _idtTouch = 0;  // until the tip shows
  std::shared_ptr<core::ToolTip> _toolTip;
};

}  // namespace game
