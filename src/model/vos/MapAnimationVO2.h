#pragma once

#include <string>
#include <vector>

#include "core/vos/GenericVO.h"

namespace game {

// An animal that lives on the world map. Ranges are [lowest, highest].
class MapAnimationVO2 : public core::GenericVO {
 public:
  std::string id, type;
  int x = -10000, y = -10000;          // a fixed place, when both are given
  int x0 = 0, y0 = 0, x1 = 0, y1 = 0;  // else the area where it walks
  int speed = 0;                       // pixels a second
  bool irregular = false, irregularDynamic = false, reverted = false, allowRevert = false;
  int zOrder = 10000;
  std::vector<double> delay, idleCount, deltaX, deltaY;

  explicit MapAnimationVO2(const Value& obj = {}) { fromObject(obj); }
  void fields(Fields& f) override {
    f("id", id), f("type", type), f("x", x), f("y", y), f("x0", x0), f("y0", y0), f("x1", x1), f("y1", y1);
    f("speed", speed), f("irregular", irregular), f("irregularDynamic", irregularDynamic);
    f("reverted", reverted), f("allowRevert", allowRevert), f("zOrder", zOrder), f("delay", delay);
    f("idleCount", idleCount), f("deltaX", deltaX), f("deltaY", deltaY);
  }
};

}  // namespace game
