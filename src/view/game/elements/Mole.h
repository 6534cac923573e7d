#pragma once

#include <array>

#include "util/Grid.h"
#include "view/game/elements/Gem.h"

namespace game {

// Digs up to three holes and moves between them. The mole and its holes share one list of places.
class Mole : public Gem {
 public:
  static constexpr Kind MOLE_TYPE = "mole", MOLE_HOLE = "molehole";
  Mole(Board* container, int row, int column, Kind type = MOLE_TYPE) : Gem(0, container, row, column, type) {}

  using Positions = std::vector<Slot>;
  std::shared_ptr<Positions> _positions;
  bool dontMoveAtFirst = false;

  void transformToHole() { type(MOLE_HOLE); }
  void transformToMole() { type(MOLE_TYPE); }
  Slot getNextPos(
      std::vector<GemPtr>& gems);      // takes a new place out of the list while there are fewer than three
  void copyProps(const Mole& mole);    // the family, too
  void updateProps(const Mole& mole);  // only where the mole is

  using Gem::type;
  void type(Kind value) override;
  void remove() override;
  void idle() override {}
  bool isMovable() const override { return false; }
  bool isBlocking() const override { return true; }
  int currentPosIndex() const { return _currentPosIndex; }

 protected:
  void made() override;
  void onDispose() override;

 private:
  int _currentPosIndex = 0;
};

}  // namespace game
