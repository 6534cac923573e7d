#pragma once

#include "core/ui/Button.h"

namespace game {

class HoldTips;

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

 private:
  using Open = void (TopBar::*)();
  std::shared_ptr<core::Button> addTab(const char* texture, const char* tip, Open open);
  void place();
  void makeTip(const core::Button& tab, std::shared_ptr<Node>& tip);
  void showBoosters();
  void showTasks();
  void lock() { _locked = true; }
  void unlock() { _locked = false; }

  bool _locked = false, _showsBoosters = false;
  std::shared_ptr<platform::NineSlice> _support;  // of the boosters' page
  std::shared_ptr<core::Button> _btnBoosters, _btnTasks;
  std::shared_ptr<HoldTips> _tips;
};

}  // namespace game
