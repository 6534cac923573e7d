#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "events/HelperEvent.h"
#include "platform/display/Touch.h"
#include "view/game/systems/BoardSystem.h"

namespace game {

// Turns touches into swaps, and into the targets of boosters.
class InputSystem : public BoardSystem {
 public:
  inline static InputSystem* instance = nullptr;
  explicit InputSystem(Board& board) : BoardSystem(board) {}

  bool locked = false;   // pieces move, or are about to
  bool disabled = true;  // the level hasn't begun, is paused or ends

  // The booster that waits for its target; empty for none.
  static const std::string& armed();
  void arm(const std::string& booster);
  static bool needsTarget(std::string_view booster);

  // The two pieces that the player swapped, the one that he touched first in front; nulls for none.
  using Pair = std::array<GemPtr, 2>;
  const Pair& gemsSwapped() const { return _gemsSwapped; }    // until pieces are removed
  const Pair& gemsSwapped2() const { return _gemsSwapped2; }  // until the board is stable
  bool hasUsedSwitch() const { return _hasUsedSwitch; }       // the last swap cost no move

  // The board tells what happens on it.
  void onGemsRemoved() { _gemsSwapped = _early = {}; }
  void onStable() { _gemsSwapped2 = {}; }
  void onEngineStopped();

 protected:
  void made() override;
  void onDispose() override;

 private:
  void onTouchGem(const platform::TouchEvent& event);
  void onHelper(const HelperEvent& event);

  bool takesTouches() const;
  bool swaps() const;  // false: touches choose a booster's target
  bool isInPlace(const Gem& gem) const;
  void swapOrHit(const Pair& touched);
  void tap(const GemPtr& gem);
  void select(const GemPtr& gem);  // null: none

  bool canMove(const Gem& gem) const;
  bool trySwap(const Pair& pair);
  bool isValidSwap(const Pair& pair) const;
  void carryOut(const Pair& pair);
  void refuse(const Pair& pair, bool byRope);
  void onLanded(const GemPtr& gem);  // the first of both: the board begins to move

  void lightUp(const std::vector<GemPtr>& targets);
  std::vector<GemPtr> targetsAt(const GemPtr& gem) const;
  void hit(const GemPtr& gem);
  void payArmed();

  std::vector<GemPtr> _targets;  // what it would hit, which is lit up
  GemPtr _selectedGem;
  Pair _early;      // touched while the board moved: a swipe's two pieces, or twice a booster's target
  Slot _earlyAt{};  // where the second one stood
  Pair _gemsSwapped, _gemsSwapped2;
  bool _hasUsedSwitch = false;
};

}  // namespace game
