#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "view/game/Board.h"

namespace game {

class Jelly;

// How many matches a level's goals still need. Each piece and cover that stands in their way counts as the
// game data says, times the weight of its slot: some are hard to reach.
class RequiredMatches {
 public:
  explicit RequiredMatches(Board& board) : _board(board) {}

  void prepare();  // weighs the slots, once the board and its layers stand
  int estimate();  // by the level's mode
  int estimateTasks();
  void clearCounts();  // on all pieces and covers

  struct Weight {
    double now, original;
  };
  Grid<std::optional<Weight>> toughSpots;
  bool originalWeights = false;  // as they were before any was raised

  template <class F>
  void eachGem(F use) const {  // once each, row by row; large ones stand in several slots
    const Grid<GemPtr>& grid = _board.gemsMatrix;
    for (auto [row, column] : slotsOf(grid)) {
      const GemPtr& gem = grid.get(row, column);
      if (gem && gem != grid.get(row, column - 1) && gem != grid.get(row - 1, column)) use(*gem);
    }
  }

 private:
  struct Items;
  using Costs = std::vector<double>;
  int getEdgesNo(int row, int column) const;
  bool isOpenSide(int row, int column) const;
  void evenOut(const std::vector<Slot>& spots);
  void countHoles();

  int estimateBosses();
  double bossWeight(const Gem& boss) const;
  double matchesFor(const TaskVO& task);
  double matchesForItems(const TaskVO& task, const Items& kind);
  double matchesForToadstools(const TaskVO& task);
  double matchesForCoins(const TaskVO& task);
  double matchesForWaterSpots(const TaskVO& task);
  double matchesForWaterSpot(const Jelly& spot, double each) const;
  void freeColor(int color);
  bool stands(std::string_view type) const;
  int total(double sum);
  double matchesForObstacles();
  double matchesForObstacle(const Gem& gem) const;

  double toughness(int row, int column) const;  // 0: not tough
  double weight(int row, int column) const;     // 1: not tough
  double weight(const Gem& gem) const;
  template <class Fits, class Cost>
  Costs count(Fits fits, Cost cost) const;

  Board& _board;
  int _innerHoles = 0, _outerHoles = 0;
  bool _countsWebs = false, _countsWaterSpots = false, _countsCoins = false;  // for goals
};

}  // namespace game
