#include "view/map/Clouds.h"

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "core/utils/AlignUtil.h"
#include "core/utils/ArrayUtil.h"
#include "core/utils/MathUtil.h"
#include "util/Pivot.h"

using namespace platform;
using core::MathUtil;

namespace game {

void Clouds::made() {
  Container::made();
  touchable = false;
  auto pictures = Context::assetsManager().getTextures("clouds/cloud");
  Rect area = _area.value_or(core::AlignUtil::stageRect());
  for (int i = 0; i < CLOUDS_NO; ++i) {
    auto cloud = add(make<Image>(core::ArrayUtil::getRandomElement(pictures)));
    pivotToMiddle(*cloud);
    cloud->scaleX = cloud->scaleY = MathUtil::randomNumber(0.9, 1.4);
    if (MathUtil::flipCoin()) cloud->scaleX *= -1;
    if (MathUtil::flipCoin()) cloud->scaleY *= -1;
    cloud->x = MathUtil::randomInt(int(area.x), int(area.right()));
    cloud->y = MathUtil::randomInt(int(area.y), int(area.bottom()));
    cloud->alpha = MathUtil::randomNumber(0.1, 0.5);
  }
}

void Clouds::updateClouds(std::span<const Point> points, double radius) {
  if (radius == 0) radius = CLEARANCE_RADIUS;
  for (const auto& cloud : children()) {
    Rect box = cloud->boundsInParent();
    for (Point p : points)
      if (p.x + radius > box.x && p.x - radius < box.right() && p.y + radius > box.y &&
          p.y - radius < box.bottom())
        cloud->visible(false);
  }
}

}  // namespace game
