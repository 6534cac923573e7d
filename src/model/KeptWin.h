#pragma once

#include <optional>

#include "platform/base/Fields.h"

namespace game {

// A level is won with its last goal, but its end is booked after the finale. Meanwhile the player's store
// holds what he has reached. Where the program doesn't live to see the end, its next start books that.
struct KeptWin {
  int level = 0, score = 0;
  bool isOfSet = false;  // an endless one
  platform::Value duel;  // the tournament's brackets

  void save() const;
  static std::optional<KeptWin> saved();
  static void forget();  // is saved together with the end that takes its place

  void fields(platform::Fields& f) {
    f("level", level), f("score", score);
    f("isOfSet", isOfSet);
    f("duel", duel);
  }
};

}  // namespace game
