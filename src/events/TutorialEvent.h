#pragma once

#include <string>

#include "platform/base/Dispatcher.h"
#include "platform/base/Value.h"

namespace game {

// Lessons. A trigger that fits a lesson's own starts it, once.
struct TutorialEvent {
  using Type = platform::EventType<TutorialEvent>;
  static constexpr Type TRIGGER_TUTORIAL{"triggerTutorial"};  // trigger, triggerValue, at times initObj
  static constexpr Type CLOSE_TUTORIAL{"closeTutorial"};      // at times tutorialId: only that one

  std::string trigger;
  platform::Value triggerValue;  // a level's number, a lesson's id or a tag
  std::string tutorialId;
  platform::Value initObj;
};

}  // namespace game
