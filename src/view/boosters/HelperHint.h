#pragma once

#include "core/ui/Panel.h"
#include "events/HelperEvent.h"
#include "events/TutorialEvent.h"

namespace game {

// While a bought booster waits for its target, all is dark but the board and the booster's button. On phones.
class HelperHint : public platform::Owner {
 public:
  void boardMoved();  // the dark opens anew, with the board's new place

 protected:
  void made() override;
  void onDispose() override;

 private:
  void onActivateHelper(const HelperEvent& event) { show(event.helper); }
  void onHelperUsed();
  void onLesson(const TutorialEvent& event);
  void show(const std::string& helper);
  void hide();

  std::shared_ptr<core::Panel> _panel;  // while it is open
  std::string _helper;
};

}  // namespace game
