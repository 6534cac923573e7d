#pragma once

#include "core/ui/Button.h"
#include "platform/display/TextField.h"

namespace game {

// The way into the endless game, with its level and the time that is left for its set.
class EglButtonBar : public platform::Container {
 public:
  void updateButton();  // whenever it comes into sight

 protected:
  void made() override;

 private:
  void onTime();
  void onPress();
  void showArrow();

  std::shared_ptr<core::Button> _eglButton;
  std::shared_ptr<platform::TextField> _txtTimer;
  std::shared_ptr<platform::Image> _arrow;  // bobs above the button
  bool _isTutorial = false;                 // a lesson points at the button itself, until it is pressed
  bool _clicked = false;                    // a second press at once isn't meant
};

}  // namespace game
