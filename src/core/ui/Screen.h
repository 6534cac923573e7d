#pragma once

#include "core/events/ScreenEvent.h"
#include "core/ui/ClassOf.h"
#include "platform/display/Container.h"
#include "platform/time/Ease.h"

namespace core {

// The base of every full-screen view. One screen is shown and hidden many times: it builds its children in
// `show`, when `created` is false, and clears that when it throws them away.
class Screen : public platform::Container {
 public:
  inline static double SCREEN_FADE_TIME = 0.3;  // seconds
  inline static const platform::Ease SCREEN_FADE_EASING = platform::ease::linear;

  virtual void show(const platform::Value& initObj = {}) { this->initObj = initObj; }
  virtual void hide() {}
  void close() { send(ScreenEvent::POP_SCREEN); }  // told to its own listeners only

 protected:
  platform::Value initObj;
  bool created = false;
};

using ScreenClass = ClassOf<Screen>;

}  // namespace core
