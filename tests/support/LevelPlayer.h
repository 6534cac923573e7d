#pragma once

#include <array>
#include <vector>

#include "platform/base/Random.h"
#include "view/game/Board.h"

// Plays like somebody who knows the rules and looks a little ahead: it takes the best of the swaps that it
// notices.
class LevelPlayer {
 public:
  using Slot = game::Slot;
  using Swap = std::array<Slot, 2>;

  // `attention`: the share of the swaps that it notices. At 0 it takes any, without a thought.
  explicit LevelPlayer(uint64_t seed, double attention = 0) : _random(seed), _attention(attention) {}

  static std::vector<Swap> swaps(const game::Board& board);  // all that the rules allow
  Swap choose(const game::Board& board, const std::vector<Swap>& swaps);

 private:
  platform::Random _random;  // its own: what it does leaves the game's chance alone
  double _attention;
};
