#pragma once

#include <string>
#include <string_view>

#include "platform/base/Fields.h"

namespace game {

// One lesson: when it comes, what it shows and what it says.
struct TutorialVO {
  using Value = platform::Value;

  // What a touch does.
  static constexpr std::string_view SIMPLE_CLICK_TUTORIAL = "simpleClick",  // closes the lesson, anywhere
      FORCED_CLICK_TUTORIAL = "forcedClick",  // reaches the game inside the bubbles, nothing elsewhere
      MUTANT_CLICK_TUTORIAL = "mutantClick";  // as FORCED; elsewhere it closes the lesson

  std::string id, type;
  std::string text;  // its key
  Value textParams;  // what the text's places are filled with
  std::string trigger;
  Value triggerValue;
  std::string helper;  // a booster that the player has to have taken before the lesson

  // Holes in the dark, and where touches pass. Each is a name in the layout's "TutorialObjects", a list
  // {x, y, width, height}, or a map that also names its shape.
  Value bubbles, touchBubbles;
  bool boardBubble = false;      // the bubbles are given in slots of the board
  bool invisibleBubble = false;  // nothing is dark

  // On phones: the name of the view from which the bubbles count (TutorialsModel::registerOrigin), or whether
  // they count from the far edges of the stage, in landscape and in portrait.
  std::string bubbleOrigin;
  platform::Point bubblesOffset;
  double bubblesScale = 1;
  Value stickToOppositeEdge;

  Value panel;      // the place of the text
  Value arrow;      // {x, y, rotation} or {direction, offsets, swipe}
  Value animation;  // {texture, fps, rotation, offsets, x, y}
  std::string icon;
  bool skipButton = false;

  bool viewed = false;
  int closeCounter = 0;  // requests to close it that have no effect

  void fields(platform::Fields& f) {
    f("id", id), f("type", type), f("text", text), f("textParams", textParams);
    f("trigger", trigger), f("triggerValue", triggerValue), f("helper", helper);
    f("bubbles", bubbles), f("touchBubbles", touchBubbles);
    f("boardBubble", boardBubble), f("invisibleBubble", invisibleBubble);
    f("bubbleOrigin", bubbleOrigin), f("bubblesOffset", bubblesOffset), f("bubblesScale", bubblesScale);
    f("stickToOppositeEdge", stickToOppositeEdge);
    f("panel", panel), f("arrow", arrow), f("animation", animation), f("icon", icon);
    f("skipButton", skipButton), f("viewed", viewed), f("closeCounter", closeCounter);
  }
};

}  // namespace game
