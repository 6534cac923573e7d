#include "view/game/elements/ColorBasketCounter.h"

#include <algorithm>

#include "core/managers/LayoutManager.h"
#include "core/utils/DisplayUtil.h"
#include "view/game/systems/BoardUtils.h"

using namespace platform;
using core::LayoutManager;

namespace game {

void ColorBasketCounter::made() {
  Container::made();
  std::string color = std::to_string(gemColor);
  BoardUtils& textures = *BoardUtils::instance;
  auto background = add(make<Image>(textures.getCTexture("gems/cbi" + color)));
  LayoutManager::apply(*background, "ColorBasketCounter.bg");
  _number = add(core::DisplayUtil::createTextFieldFromStyle(
      LayoutManager::askStyle("ColorBasket.indicator" + color + ".label")));
  _check = add(make<Image>(textures.getCTexture("gems/cbchecker")));
  LayoutManager::apply(*_check, "ColorBasketCounter.check");
  value(_value);
}

void ColorBasketCounter::value(int left) {
  _value = std::max(left, 0);
  _number->text(std::to_string(_value));
  _number->visible(!completed());
  _check->visible(completed());
}

}  // namespace game
