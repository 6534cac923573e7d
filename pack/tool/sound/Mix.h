#pragma once

#include "pack/tool/sound/Wave.h"

namespace game {

// The finished sound: two channels of a length that never changes. What is added beyond the end is cut off;
// in a loop it sounds on at the beginning, so that the end joins the start without a seam.
class Mix {
 public:
  Mix(double seconds, bool loop) : loop(loop), left(seconds), right(seconds) {}

  double seconds() const { return left.seconds(); }
  void add(const Wave& wave, double second = 0, double level = 1, const Curve& side = 0);  // -1 left, 1 right

  // Puts all that was added so far into a room.
  void room(double level, double seconds);

  // Takes out what is too low or too shrill, softens the last moment, and brings the whole to an even
  // loudness. Loops are measured as a whole, others at their loudest.
  void finish(double decibels);
  double loudness() const;

  const bool loop;
  Wave left, right;
};

}  // namespace game
