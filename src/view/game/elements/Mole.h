#pragma once

#include <deque>

#include "util/Grid.h"
#include "view/game/elements/Obstacle.h"

namespace game {

// Digs up to three holes and moves between them. The mole and its holes share one list of places.
class Mole : public Obstacle {
 public:
  static constexpr Kind MOLE_TYPE = "mole", MOLE_HOLE = "molehole";
  static constexpr double WAIT = 0.5;  // seconds until it comes up

  Mole(Board* container, int row, int column, Kind type = MOLE_TYPE)
      : Obstacle(0, container, row, column, type), _positions(new Positions{{row, column}}) {}

  using Positions = std::vector<Slot>;
  std::shared_ptr<Positions> _positions;
  bool dontMoveAtFirst = false;

  void transformToHole() { type(MOLE_HOLE); }
  void transformToMole() { type(MOLE_TYPE); }
  // While there are fewer than three, a new place: that of the list's first piece, which leaves the list.
  Slot getNextPos(std::vector<GemPtr>& gems);
  void copyProps(const Mole& mole);    // the family, too
  void updateProps(const Mole& mole);  // only where the mole is
  int currentPosIndex() const { return _currentPosIndex; }

  using Gem::type;
  void type(Kind value) override;
  void remove() override;
  void idle() override {}

 private:
  void playNext();
  int _currentPosIndex = 0;
  std::deque<std::string_view> _animations;  // still to play
};

}  // namespace game
