#pragma once

#include "model/vos/SlotVO.h"
#include "view/game/elements/Obstacle.h"

namespace game {

// Breaks at the first hit and leaves a puddle under its slot.
class WaterBucket2 : public Obstacle {
 public:
  static constexpr Kind WATER_BUCKET_TYPE = "waterBucket";

  WaterBucket2(Board* container, int row, int column)
      : Obstacle(SlotVO::COLOR_WATER_BUCKET, container, row, column, WATER_BUCKET_TYPE) {}
  void remove() override;
  void idle() override { stopPicture(); }
  bool isMovable() const override { return state().empty(); }
  bool isBlocking() const override { return false; }
  bool isShuffled() const override { return false; }
};

}  // namespace game
