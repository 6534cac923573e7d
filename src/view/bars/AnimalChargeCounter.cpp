#include "view/bars/AnimalChargeCounter.h"

#include <numbers>

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LayoutManager.h"
#include "core/utils/DisplayUtil.h"
#include "platform/display/Image.h"

using namespace platform;
using core::DisplayUtil;
using core::LayoutManager;

namespace game {

void AnimalChargeCounter::made() {
  Container::made();
  auto picture = [this](std::string_view texture, const char* place) {
    auto image = add(make<Image>(Context::assetsManager().getTexture(texture)));
    LayoutManager::apply(*image, place);
    return image;
  };
  picture("chargerBg", "AnimalChargeCounter.bg");
  _pie = add(make<Shape>());
  picture("chargerBottom", "AnimalChargeCounter.bottom");
  auto ring = picture("chargerTop", "AnimalChargeCounter.top");
  _pie->x = ring->x + ring->width() / 2, _pie->y = ring->y + ring->height() / 2;
  picture("chargerPiece" + std::to_string(_piece), "AnimalChargeCounter.top");
  _lblCounter =
      add(DisplayUtil::createTextFieldFromStyle(LayoutManager::askStyle("AnimalChargeCounter.lblCounter")));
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
