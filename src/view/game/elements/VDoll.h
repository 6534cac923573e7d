#pragma once

#include "core/ui/LinearProgress.h"
#include "view/game/elements/Obstacle.h"

namespace game {

// Sits on a piece, hops to the next one in each turn, and leaves a sack behind.
class VDoll : public Obstacle {
 public:
  static constexpr Kind VDOLL_TYPE = "vodoo";

  VDoll(Board* container, int hits, int row, int column, double intelligence = 0)
      : Obstacle(0, container, row, column, VDOLL_TYPE), hits(hits), intelligence(intelligence) {
    idleDelay = {8, 18};
  }
  const int hits;  // 0: hits don't hurt it
  const double intelligence;
  GemPtr originalGem, prevGem;  // the piece below, and the one that it left

  bool hidesLadybug() const { return originalGem && originalGem->downstate() == LADYBUG_OVER; }
  bool hit(int damage = 1);  // true when this kills it
  bool canMove();            // it wasn't hit since; asking forgets that

  using Gem::type;
  void type(Kind value) override;
  void remove() override;
  bool moveTo(int row, int column, Landed onComplete = {}, double time = 0, double delay = 0,
              platform::Ease ease = platform::ease::linear) override;
  double matchesLeft() const override { return hits - _hitsTaken; }

 protected:
  void createChildren() override;
  void onDispose() override;

 private:
  int _hitsTaken = 0;
  bool _recentHit = false;
  std::shared_ptr<core::LinearProgress> _bar;
};

}  // namespace game
