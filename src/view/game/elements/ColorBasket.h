#pragma once

#include <map>

#include "model/vos/SlotVO.h"
#include "view/game/elements/Gem.h"

namespace game {

class ColorBasketCounter;

// Wants pieces of certain colours. The small one fills a slot, the big one two by two.
class ColorBasket : public Gem {
 public:
  static constexpr Kind COLOR_BASKET_TYPE = "cbasket", COLOR_BASKET_SMALL_TYPE = "cbasketsmall";
  ColorBasket(Board* container, int row, int column, SlotVO::Counters countersData, Kind basketType);
  ~ColorBasket() override;

  bool hasColor(int color) const;  // still wants it
  std::shared_ptr<platform::Node> getColorImage(int color) const;
  // Each gives whether the basket is complete now.
  bool hitWithColor(int color);
  bool hit(Kind hittedWith = "smash");  // or "dragon"

  using Gem::type;
  void type(Kind value) override;
  bool isMovable() const override { return false; }
  bool isBlocking() const override { return true; }
  bool explodable() const override { return false; }
  double matchesLeft() const override;

 protected:
  void createChildren() override;
  void onDispose() override;

 private:
  SlotVO::Counters _countersData;
  std::map<int, std::shared_ptr<ColorBasketCounter>> _counters;
};

}  // namespace game
