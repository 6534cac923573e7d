#pragma once

#include <string>

#include "platform/base/Dispatcher.h"
#include "platform/base/Value.h"

namespace game {

// Lessons. Each waits for a trigger with a value, and starts once.
struct TutorialEvent {
  using Type = platform::EventType<TutorialEvent>;
  static constexpr Type TRIGGER_TUTORIAL{"triggerTutorial"};  // trigger, triggerValue
  static constexpr Type CLOSE_TUTORIAL{"closeTutorial"};      // tutorialId; empty: any lesson
  static constexpr Type SKIP_TUTORIAL{"skipTutorial"};        // nobody sends it

  // Triggers. Most carry a level's number.
  static constexpr const char* TUTORIAL_TRIGGER_GAME_STARTED = "gameStarted";
  static constexpr const char* TUTORIAL_TRIGGER_STABLE_BOARD = "stableBoard";
  static constexpr const char* TUTORIAL_TRIGGER_ITEM_PLACED = "itemPlaced";  // by an animal
  static constexpr const char* TUTORIAL_TRIGGER_HOLES_PLACED = "holesPlaced";
  static constexpr const char* TUTORIAL_TRIGGER_DRAGON_FINISHED = "dragonFinished";
  static constexpr const char* TUTORIAL_TRIGGER_RETURN_TO_MAP = "returnToMap";  // the next level
  static constexpr const char* TUTORIAL_TRIGGER_LEVEL_START_PANEL = "levelStartPanel";
  static constexpr const char* TUTORIAL_TRIGGER_SHOW_MAP = "showMap";  // 0, or a tag
  static constexpr const char* TUTORIAL_TRIGGER_SHOW_QUEST_MAP = "showQuestMap";
  static constexpr const char* TUTORIAL_TRIGGER_QUESTS_PANEL = "questsPanel";
  static constexpr const char* TUTORIAL_TRIGGER_EGL_BUTTON_SHOW = "eglButtonShow";
  static constexpr const char* TUTORIAL_TRIGGER_TUTORIAL_CLOSED = "tutorialClosed";  // the closed lesson's id

  std::string trigger;
  platform::Value triggerValue;  // a level's number, a lesson's id or a tag
  std::string tutorialId;
  platform::Value initObj;
};

}  // namespace game
