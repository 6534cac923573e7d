#pragma once

#include "core/ui/Button.h"
#include "platform/display/TextField.h"

namespace game {

// The way into the endless levels: the step to play next, and the time that is left for the set.
class EglButtonBar : public platform::Container {
 public:
  void updateButton();  // whenever the bar appears

 protected:
  void made() override;

 private:
  void onTime();
  void onPress();
  void showArrow();

  std::shared_ptr<core::Button> _eglButton;
  std::shared_ptr<platform::TextField> _txtTimer;
  std::shared_ptr<platform::Image> _arrow;  // bobs above the button
  bool _isTutorial = false;                 // a lesson points at the button, until it is pressed
};

}  // namespace game
