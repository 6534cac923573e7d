#pragma once

#include <optional>

#include "events/IBoosterEvent.h"
#include "view/game/systems/BoardSystem.h"

namespace game {

// Brings every piece onto the board that doesn't fall from another slot: the first ones by the level's codes,
// the later ones from above. Their colours come from a bag, whose shares the difficulty steering changes
// (RefillSystemRates.cpp). It also lands what the animals throw.
class RefillSystem : public BoardSystem {
 public:
  explicit RefillSystem(Board& board) : BoardSystem(board) {}

  void instantFill();
  void applyLayout();
  bool refillEntryPoints();  // true when a new piece came
  bool hasGemsInMotion() const { return _refillingGems > 0; }
  void resetEntryPointsDisplacements();
  void resetLastMoveGems();

  void changeColorDropRate();
  void resetColorDropRates();
  bool isRateChangedForColor(int color) const;
  int getColorRate(int color) const;  // percent
  int currentRigLevel = 0;            // 0 to 6: how far the player is behind
  std::string currentRigPercent = "0";

 protected:
  void made() override;
  void onDispose() override;

 private:
  int _refillingGems = 0;
};

}  // namespace game
