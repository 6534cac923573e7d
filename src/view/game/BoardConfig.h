#pragma once

namespace game {

// The board's times, in seconds of the frame clock.
struct BoardConfig {
  static constexpr int MAX_BOARD_CREATION_ATTEMPTS = 100;
  static constexpr double TIME_CONSTANT = 1.1;                      // makes the whole board slower or faster
  static constexpr double GEM_MOVE_TIME = 0.12 * TIME_CONSTANT;     // from one slot to the next
  static constexpr double GEM_DESTROY_DELAY = 0.5 * TIME_CONSTANT;  // a removed piece still holds its slot
  static constexpr double GEM_EXPLODING_DELAY = 2.5;                // a piece glows before it goes off
  static constexpr double REFILL_ROW_DISPLACEMENTS[] = {1.6, 1.3, 1.3};  // rows above the entry, by turn
  static constexpr double CHECK_NO_MOVES_DELAY = 1;
  static constexpr double MOVES_TO_STRIPES_DELAY = 0.2;
  static constexpr double FINALE_PACE = 1.6;  // the board settles faster between the waves of the end
  static constexpr double CC_BLOW_DELAY_EXPLODE = 0.2 * TIME_CONSTANT;
  static constexpr double COLOR_BLOW_DELAY = 0.2 * TIME_CONSTANT, WRAPPED_BLOW_DELAY = 0.2 * TIME_CONSTANT;
  static constexpr double MINION_MOVE_TIME = 0.7 * TIME_CONSTANT, MINION_DESTROY_DELAY = 1;
  static constexpr double VDOLL_MOVE_TIME = 0.5 * TIME_CONSTANT;
  static constexpr double VIRUS_DESTROY_DELAY = 0.25 * TIME_CONSTANT;
  static constexpr double STONE_DESTROY_DELAY = 0.25 * TIME_CONSTANT;
};

}  // namespace game
