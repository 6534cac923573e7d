#include "view/level/StarsBar.h"

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LayoutManager.h"
#include "view/parts/Parts.h"

using namespace platform;
using core::LayoutManager;

namespace game {

void StarsBar::createMeter() {
  core::AssetsManager& assets = Context::assetsManager();
  Parts(*this, "StarsBar").picture("bg", "bars/starsbarBarBg");
  _meter = add(make<core::LinearProgress>(assets.getTexture("bars/starsbarProgressBg"),
                                          assets.getTexture("bars/starsbarProgressbar"), Point(), false,
                                          core::LinearProgress::VERTICAL_SCALE));
  LayoutManager::apply(*_meter, "StarsBar.pbbg");
}

void StarsBar::made() {
  StarMeter::made();
  double mark = 0.7;  // from the top; then 0.35 and 0
  for (const Star& star : stars) {
    star.holder->y = mark * _meter->height();
    star.bright->y = star.holder->y + star.bright->height() / 2 + 5;
    mark -= 0.35;
  }
  on<&StarsBar::onTouch>(TouchEvent::TOUCH, *this);
}

void StarsBar::onTouch(const TouchEvent& event) {
  const Touch* touch = event.on(*this);
  if (!touch || touch->phase == Phase::ended) return hideTip();
  if (touch->phase != Phase::moved) showTip(touch->in(*this));
}

}  // namespace game
