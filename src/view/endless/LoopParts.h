#pragma once

#include "core/ui/Panel.h"
#include "platform/animation/TimelineClip.h"

namespace game {

class ThermometerEGL;

// What the panels of the endless sets have in common: a bundle of clips, and what is made of it.
class LoopParts {
 public:
  enum Picture { START = 1, WON, LOST };

  static bool loaded();
  // Runs `build` when the bundle has been loaded. When that fails, too: then there are no clips.
  static void load(platform::Call<> build);
  static std::shared_ptr<platform::TimelineClip> clip(const std::string& name);  // null without the bundle
  // The picture, and over it the thermometer that tells how far the player is.
  static std::shared_ptr<ThermometerEGL> addPicture(platform::Container& holder, Picture frame);
  static void addShade(core::Panel& panel);             // a second later
  static std::string title(const char* key, int step);  // step N of M
};

}  // namespace game
