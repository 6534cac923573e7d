#pragma once

#include "view/game/systems/BoardSystem.h"

namespace game {

// Gravity: one slot a call, down or, where nothing comes from above, sideways down.
class DropSystem : public BoardSystem {
 public:
  static constexpr std::string_view VERTICAL_ONLY = "verticalOnly",
                                    VERTICAL_NEW_DIAGONALS = "verticalNewDiagonals",
                                    VERTICAL_DIAGONALS_NEW = "verticalDiagonalsNew",
                                    DIAGONALS_VERTICAL_NEW = "diagonalsVerticalNew";
  inline static std::string_view DROP_MODE = VERTICAL_NEW_DIAGONALS;
  inline static bool JUMP_OVER_LAYOUT_GAPS = true;
  explicit DropSystem(Board& board) : BoardSystem(board) {}

  bool dropGems();  // true when a piece started to fall
  bool hasGemsInMotion();

 protected:
  void made() override;
  void onDispose() override;

 private:
  void prepareDropDirections();
  bool dropGem(Gem& gem);
  void dropComplete(const GemPtr& gem);
  bool nextInLine(Slot& slot, Slot step) const;  // false: the way ends here
  bool verticalDropPossible(int row, int column) const;

  std::vector<Slot> _leftFirst, _rightFirst;  // steps, in the order in which they are tried
  std::vector<GemPtr> _falling;               // these stand in no slot of the grid
  platform::Call<const GemPtr&> _dropComplete;
};

}  // namespace game
