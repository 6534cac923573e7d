#pragma once

#include "util/Grid.h"
#include "view/game/elements/Obstacle.h"

namespace game {

// Stands still until a match pushes it; then it runs and knocks down what is in its way.
class Bull : public Obstacle {
 public:
  static constexpr Kind BULL_TYPE = "bull";

  Bull(Board* container, int row, int column) : Obstacle(0, container, row, column, BULL_TYPE) {
    idleDelay = {2, 2};
  }
  Slot pushingGemPoint{0, 0};  // the piece that pushes it
  // `burnedGems`: what is in its way, in this order. `dirx`: -1 looks left.
  void rideTo(Slot destination, std::vector<GemPtr> burnedGems, int dirx);

  using Gem::type;
  void type(Kind value) override;
  void remove() override { dispose(); }  // at once, without a clip
  bool isShuffled() const override { return false; }

 protected:
  void playIdle() override;
  void onDispose() override;

 private:
  enum Animation { A_IDLE, A_RUN, A_HIT };
  void show(Animation animation);
  void onPlayed();
  void knockDown(const GemPtr& gem);
  void onStep();
  void onArrived();

  Animation _animation = A_IDLE;
  std::vector<GemPtr> _inTheWay;
};

}  // namespace game
