#pragma once

#include "platform/animation/TimelineClip.h"
#include "platform/time/Tweens.h"

namespace game {

// Leads clips from one frame to another within a given time, whatever their own speed.
class AnimationManager {
 public:
  using Clip = platform::TimelineClip;
  using Call = platform::Call<>;

  static void playEaseLinear(Clip& mc, int startFrame, int endFrame, double duration = 0.5, double delay = 0,
                             Call onComplete = {});
  // Draws back a little first, and goes a little too far before it stops.
  static void playEaseBack(Clip& mc, int startFrame, int endFrame, double duration = 0.5, double delay = 0,
                           Call onComplete = {});
  static void showShakeAnimation(platform::Node& mc);  // sideways
};

}  // namespace game
