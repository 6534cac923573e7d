#pragma once

#include <array>

#include "events/HelperEvent.h"
#include "model/HelpersModel.h"
#include "platform/display/Touch.h"
#include "view/game/systems/BoardSystem.h"

namespace game {

// Turns touches into swaps, and into the targets of boosters.
class InputSystem : public BoardSystem {
 public:
  inline static InputSystem* instance = nullptr;
  // An armed booster's mode bears its name.
  static constexpr std::string_view NORMAL_MODE = "normal", WAITING_MODE = "waiting",
                                    SMASH_MODE = HelpersModel::SMASH, WAND_MODE = HelpersModel::WAND,
                                    SWITCH_MODE = HelpersModel::SWITCH, DRAGON_MODE = HelpersModel::DRAGON,
                                    DA_MODE = HelpersModel::DETONATE_ANIMALS;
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

  bool helperWorks() const;             // a booster has all that it needs
  bool takesTouches() const;            // the board is at rest, and the player's
  void whenOpen(platform::Call<> use);  // now, or as soon as it is and the level goes on
  void onOpened();                      // the board's engine stands: what came a little early counts now

 protected:
  void made() override;
  void onDispose() override;

 private:
  void onTouchGem(const platform::TouchEvent& event);
  void onHelper(const HelperEvent& event);
  void onHelperUsed();

  void rememberSwipe(const GemPtr& gem, platform::Phase phase);
  void onGemDown(const GemPtr& gem);
  void onGemMove(const GemPtr& gem);
  bool swaps() const { return _mode == NORMAL_MODE || _mode == SWITCH_MODE; }
  bool canMove(const Gem& gem) const;
  bool trySwap(const GemPtr& gem);  // with the selected one
  void select(const GemPtr& gem);   // null: none

  void swapGems(const Pair& pair);
  bool isValidSwap(const Pair& pair) const;
  void carryOut(const Pair& pair);
  void refuse(const Pair& pair, bool byRope);
  void onLanded(const GemPtr& gem);  // the first of both: the board begins to move

  void aim(const GemPtr& gem);  // whatever is armed
  void updateCellForBooster(Slot cell);
  void updateDragonRow(int row);
  void highlightRow(int row, bool on);

  std::string_view _mode = NORMAL_MODE;
  GemPtr _selectedGem;
  bool _tapsAgain = false;  // on the selected piece: that lets it go, unless a swipe comes of it
  // What the player did while the board wasn't open yet.
  std::array<GemPtr, 2> _earlySwipe;  // without a second one while it is held
  double _earlySwipeCounts = 0;       // until then
  platform::Call<> _earlyUse;
  Pair _gemsSwapped, _gemsSwapped2;
  bool _hasUsedSwitch = false;
  int _lastDragonRow = -1;            // where the dragon is aimed at
  Slot _lastHighlightedCell{-1, -1};  // where smash or switch are
};

}  // namespace game
