#include "view/game/elements/ColorBasket.h"

#include <algorithm>

#include "core/managers/LayoutManager.h"
#include "view/game/systems/BoardUtils.h"

using namespace platform;
using core::LayoutManager;

namespace game {

ColorBasket::ColorBasket(Board* container, int row, int column, SlotVO::Counters countersData,
                         Kind basketType)
    : Obstacle(0, container, row, column, basketType), _countersData(std::move(countersData)) {
  if (basketType == COLOR_BASKET_TYPE) gemOffset = slotCenter();
}

void ColorBasket::createChildren() {
  for (size_t i = 0; i < std::min(_countersData.counts.size(), _countersData.colors.size()); ++i) {
    int count = _countersData.counts[i], color = _countersData.colors[i];
    if (count <= 0) continue;
    std::erase_if(_wanted, [color](const Wanted& wanted) { return wanted.counter->gemColor == color; });
    _wanted.push_back({make<ColorBasketCounter>(count, color), nullptr});
  }
}

void ColorBasket::type(Kind value) {
  typeOnly(value);
  bool big = value == COLOR_BASKET_TYPE;
  const std::string name = big ? "cbasket" : "cbasketsmall",
                    layout = big ? "ColorBasket." : "ColorBasketSmall.";
  const std::string pictures = big ? "gems/gem" : "gems/cbasketsmallGems";
  const std::string places = layout + "counter" + (big ? std::to_string(_wanted.size()) : "");

  destroyGem();
  auto basket = make<Container>();
  auto picture = [&](const std::string& texture, const std::string& place) {
    auto image = basket->add(make<Image>(BoardUtils::instance->getCTexture(texture)));
    LayoutManager::apply(*image, layout + place);
    return image;
  };
  picture("gems/" + name + "back", "basketBack");
  for (size_t i = 0; i < _wanted.size(); ++i)
    _wanted[i].image =
        picture(pictures + std::to_string(_wanted[i].counter->gemColor), "gem" + std::to_string(i));
  picture("gems/" + name + "front", "basketFront");
  for (size_t i = 0; i < _wanted.size(); ++i) {
    basket->add(_wanted[i].counter);
    LayoutManager::apply(*_wanted[i].counter, places + std::to_string(i));
  }
  gem = add(basket);
  centerInSlot(*gem, gemOffset);
  addMovesCounter();
}

const ColorBasket::Wanted* ColorBasket::find(int color) const {
  auto found = std::ranges::find_if(
      _wanted, [color](const Wanted& wanted) { return wanted.counter->gemColor == color; });
  return found == _wanted.end() ? nullptr : &*found;
}

bool ColorBasket::hasColor(int color) const {
  const Wanted* wanted = find(color);
  return wanted && !wanted->counter->completed();
}

std::shared_ptr<Node> ColorBasket::getColorImage(int color) const {
  const Wanted* wanted = find(color);
  return wanted ? wanted->image : nullptr;
}

bool ColorBasket::complete() const {
  return std::ranges::all_of(_wanted, [](const Wanted& wanted) { return wanted.counter->completed(); });
}

double ColorBasket::matchesLeft() const {
  int left = 0;
  for (const Wanted& wanted : _wanted) left += wanted.counter->value();
  return left;
}

bool ColorBasket::hitWithColor(int color) {
  playSound("basketCollect");
  const Wanted* wanted = find(color);
  if (!wanted || removed()) return false;
  wanted->counter->value(wanted->counter->value() - 1);
  if (!complete()) return false;
  _removed = true;
  delayedDispose();
  return true;
}

int ColorBasket::damage(Kind hittedWith) {
  bool big = type() == COLOR_BASKET_TYPE;
  if (hittedWith == HelpersModel::SMASH) return big ? 2 : 3;
  if (hittedWith != HelpersModel::DRAGON) return 0;
  if (!big) return 1;
  _hitWithDragonOnce = !_hitWithDragonOnce;  // it passes two slots of a big one
  return _hitWithDragonOnce ? 0 : 1;
}

bool ColorBasket::hit(Kind hittedWith) {
  playSound("basketCollect");
  if (removed()) return false;
  int by = damage(hittedWith);
  for (const Wanted& wanted : _wanted) wanted.counter->value(wanted.counter->value() - by);
  if (!complete()) return false;
  remove();
  return true;
}

}  // namespace game
