#include "view/game/manager/Petal.h"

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
  constexpr double quarterTurn = std::numbers::pi / 2;
  double aside =
      std::atan2(to.y - from.y, to.x - from.x) + (core::MathUtil::flipCoin() ? quarterTurn : -quarterTurn);
  Region picture = BoardUtils::instance->getCTexture("petal" + std::to_string(color));
  if (!picture) return;
  auto petal = layer.add(make<Container>());  // heads to its right; the picture stands upright
  auto image = petal->add(make<Image>(std::move(picture)));
  image->pivotX = image->width() / 2, image->pivotY = image->height() / 2;
  image->rotation = quarterTurn;
  petal->touchable = false;
  petal->x = from.x, petal->y = from.y;
  petal->scaleX = petal->scaleY = 0;
  Point bend = from + Point{std::cos(aside) * 90, 0};
  petal->rotation = bend.x < from.x ? 2 * quarterTurn : 0;

  Tweens& tweens = machine().tweens;
  auto scale = [&](double to) -> std::vector<Goal> { return {{&petal->scaleX, to}, {&petal->scaleY, to}}; };
  double there = GROWS + seconds;
  tweens.to(*petal, GROWS, scale(1));
  tweens.along(*petal, seconds, {&petal->x, &petal->y, {bend, to}, &petal->rotation}, scale(0.6),
               {.delay = GROWS, .ease = ease::linear});
  tweens.to(*petal, SWELLS, scale(0.7), {.delay = there});
  tweens.to(*petal, VANISHES, scale(0),
            {.delay = there + SWELLS, .done = {*petal, [&petal = *petal] { petal.dispose(); }}});
}

}  // namespace game
