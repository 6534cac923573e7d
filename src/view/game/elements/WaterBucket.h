#pragma once

#include "view/game/elements/Gem.h"

namespace game {

// Two slots high. It fills up, then throws blueberries and begins again.
class WaterBucket : public Gem {
 public:
  static constexpr Kind WBUCKET_TYPE = "wbucket";
  WaterBucket(Board* container, int row, int column) : Gem(0, container, row, column, WBUCKET_TYPE) {}

  bool fill();       // once between two looks for matches; gives whether it is full
  void forceFill();  // at once
  bool filled() const { return _filled; }
  void spitOn(const std::vector<GemPtr>& candidates);  // blueberries, in their slots already

  using Gem::type;
  void type(Kind value) override;
  void remove() override;
  void idle() override {}
  bool isMovable() const override { return false; }
  bool isBlocking() const override { return true; }
  bool isShuffled() const override { return false; }
  double matchesLeft() const override;

 protected:
  void made() override;
  void createChildren() override;
  void onDispose() override;

 private:
  int _counter = 0;
  bool _filled = false;
};

}  // namespace game
