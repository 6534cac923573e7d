#include "view/bars/Petal.h"

#include <cmath>
#include <numbers>

#include "core/utils/MathUtil.h"
#include "platform/Machine.h"
#include "platform/display/Image.h"
#include "view/game/systems/BoardUtils.h"

using namespace platform;

namespace game {

double Petal::anyTime() { return core::MathUtil::randomNumber(0.5, 1); }

void Petal::fly(Container& layer, int color, Point from, Point to, double seconds) {
  double side =
      std::atan2(to.y - from.y, to.x - from.x) + (core::MathUtil::flipCoin() ? 1 : -1) * std::numbers::pi / 2;
  Region picture = BoardUtils::instance->getCTexture("petal" + std::to_string(color));
  if (!picture) return;
  auto petal = layer.add(make<Image>(std::move(picture)));
  petal->pivotX = petal->region().width / 2, petal->pivotY = petal->region().height / 2;
  petal->x = from.x, petal->y = from.y;
  petal->scaleX = petal->scaleY = 0;
  petal->blend = Blend::screen;
  petal->touchable = false;

  Tweens& tweens = machine().tweens;
  auto scale = [&](double to) -> std::vector<Goal> { return {{&petal->scaleX, to}, {&petal->scaleY, to}}; };
  tweens.to(*petal, GROWS, scale(1));
  tweens.along(*petal, seconds,
               {&petal->x, &petal->y, {from + Point{std::cos(side) * 90, 0}, to}, &petal->rotation},
               scale(0.6), {.delay = GROWS, .ease = ease::linear});
  double there = GROWS + seconds;
  std::vector<Goal> upright = scale(0.7);
  upright.push_back({&petal->rotation, 0});
  tweens.to(*petal, SWELLS, std::move(upright), {.delay = there});
  tweens.to(*petal, VANISHES, scale(0),
            {.delay = there + SWELLS, .done = {*petal, [&petal = *petal] { petal.dispose(); }}});
}

}  // namespace game
