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
  static constexpr std::string_view DROP_MODE = VERTICAL_NEW_DIAGONALS;
  static constexpr bool JUMP_OVER_LAYOUT_GAPS = true;
  explicit DropSystem(Board& board) : BoardSystem(board) {}

  bool dropGems();  // true when a piece started to fall
  bool hasGemsInMotion();

 protected:
  void made() override;
  void onDispose() override;

 private:
  struct Ways {
    Slot down{0, 0}, left{0, 0}, right{0, 0};  // a slot leads to itself where there is no way
  };
  void prepareDropDirections();
  Slot nextInLine(Slot from, int sideways) const;
  bool hasRoom() const;
  bool dropGem(Gem& gem);
  Slot findWay(Slot from) const;
  bool verticalDropPossible(Slot slot) const;
  void dropComplete(const GemPtr& gem);

  Grid<Ways> _ways;
  std::vector<GemPtr> _falling;  // these stand in no slot of the grid
  bool _landed = false;          // a piece did, and may fall on
  platform::Call<const GemPtr&> _dropComplete;
};

}  // namespace game
