#pragma once

#include <array>

#include "platform/display/Filter.h"
#include "platform/time/Sequence.h"
#include "view/game/elements/Obstacle.h"

namespace game {

// Two slots high. It fills up, then throws blueberries and begins again.
class WaterBucket : public Obstacle {
 public:
  static constexpr Kind WBUCKET_TYPE = "wbucket";

  WaterBucket(Board* container, int row, int column) : Obstacle(0, container, row, column, WBUCKET_TYPE) {}

  bool fill();       // once between two looks for matches; gives whether it is full
  void forceFill();  // at once
  bool filled() const { return _filled; }
  void spitOn(const std::vector<GemPtr>& candidates);  // blueberries, in their slots already

  using Gem::type;
  void type(Kind value) override;
  void remove() override { breakUp(); }
  void idle() override {}
  bool isShuffled() const override { return false; }
  double matchesLeft() const override { return std::max(4 - _counter, 0); }

 protected:
  void made() override;

 private:
  int hits() const;  // the level's
  void onTryingMatch() { _filledInAttempt = false; }
  void counter(int value);
  void updateView();
  void reset();
  void placeBerries();

  int _counter = 0;
  bool _filled = false, _filledInAttempt = false;
  std::shared_ptr<platform::Image> _trunk;
  std::array<std::shared_ptr<platform::Image>, 3> _berries;
  std::shared_ptr<platform::Sequence> _moving;  // the picture
};

}  // namespace game
