#pragma once

#include <array>

#include "view/game/systems/BoardSystem.h"

namespace game {

// Turns touches into swaps, and into the targets of boosters.
class InputSystem : public BoardSystem {
 public:
  inline static InputSystem* instance = nullptr;
  static constexpr std::string_view NORMAL_MODE = "normal", SMASH_MODE = "smash", WAND_MODE = "wand",
                                    SWITCH_MODE = "switch", DRAGON_MODE = "dragon", WAITING_MODE = "waiting",
                                    DA_MODE = "detonateAnimals";
  explicit InputSystem(Board& board) : BoardSystem(board) {}

  std::string_view mode() const { return _mode; }
  void mode(std::string_view value);
  bool locked = false;   // the board's engine runs
  bool disabled = true;  // the level hasn't begun, is paused or ends

  // The pair of the last valid swap, the one that was touched first in front; nulls for none. The first
  // record goes with the first match, the second one when the board is stable.
  using Pair = std::array<GemPtr, 2>;
  const Pair& gemsSwapped() const { return _gemsSwapped; }
  const Pair& gemsSwapped2() const { return _gemsSwapped2; }
  void clearGemsSwapped() { _gemsSwapped = {}; }
  void clearGemsSwapped2() { _gemsSwapped2 = {}; }
  bool hasUsedSwitch() const { return _hasUsedSwitch; }

 protected:
  void made() override;
  void onDispose() override;

 private:
  std::string_view _mode = NORMAL_MODE;
  Pair _gemsSwapped, _gemsSwapped2;
  bool _hasUsedSwitch = false;
};

}  // namespace game
