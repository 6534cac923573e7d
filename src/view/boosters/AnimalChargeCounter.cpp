#include "view/boosters/AnimalChargeCounter.h"

#include <numbers>

#include "core/utils/DisplayUtil.h"
#include "view/parts/Parts.h"

using namespace platform;
using core::DisplayUtil;

namespace game {

void AnimalChargeCounter::made() {
  Container::made();
  Parts parts(*this, "AnimalChargeCounter");
  parts.picture("bg", "chargerBg");
  _pie = add(make<Shape>());
  parts.picture("bottom", "chargerBottom");
  auto ring = parts.picture("top", "chargerTop");
  _pie->x = ring->x + ring->width() / 2, _pie->y = ring->y + ring->height() / 2;
  parts.picture("top", "chargerPiece" + std::to_string(_piece));
  _lblCounter = parts.text("lblCounter", "");
  update();
}

void AnimalChargeCounter::current(int value) {
  if (value == _current) return;
  _current = value;
  update();
}

void AnimalChargeCounter::limit(int value) {
  if (value == _limit) return;
  _limit = value;
  update();
}

void AnimalChargeCounter::update() {
  _lblCounter->text(std::to_string(_limit - _current));
  DisplayUtil::drawPieMask(*_pie, double(_current) / std::max(_limit, 1), 27, {}, -std::numbers::pi / 2, 60,
                           _color);
}

}  // namespace game
