#pragma once

#include "model/HelpersModel.h"
#include "model/vos/SlotVO.h"
#include "view/game/elements/ColorBasketCounter.h"
#include "view/game/elements/Obstacle.h"

namespace game {

// Wants pieces of certain colours. The small one fills a slot, the big one two by two.
class ColorBasket : public Obstacle {
 public:
  static constexpr Kind COLOR_BASKET_TYPE = "cbasket", COLOR_BASKET_SMALL_TYPE = "cbasketsmall";

  ColorBasket(Board* container, int row, int column, SlotVO::Counters countersData, Kind basketType);

  bool hasColor(int color) const;  // still wants it
  std::shared_ptr<platform::Node> getColorImage(int color) const;
  // Each gives whether the basket is complete now.
  bool hitWithColor(int color);
  bool hit(Kind hittedWith = HelpersModel::SMASH);  // or DRAGON

  using Gem::type;
  void type(Kind value) override;
  bool explodable() const override { return false; }
  double matchesLeft() const override;

 protected:
  void createChildren() override;

 private:
  struct Wanted {
    std::shared_ptr<ColorBasketCounter> counter;
    std::shared_ptr<platform::Image> image;
  };
  const Wanted* find(int color) const;
  bool complete() const;
  int damage(Kind hittedWith);

  SlotVO::Counters _countersData;
  std::vector<Wanted> _wanted;
  bool _hitWithDragonOnce = false;
};

}  // namespace game
