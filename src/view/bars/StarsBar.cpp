#include "view/bars/StarsBar.h"

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LayoutManager.h"

using namespace platform;
using core::LayoutManager;

namespace game {

void StarsBar::createMeter() {
  core::AssetsManager& assets = Context::assetsManager();
  auto back = add(make<Image>(assets.getTexture("bars/starsbarBarBg")));
  LayoutManager::apply(*back, "StarsBar.bg");
  _meter = add(make<core::LinearProgress>(assets.getTexture("bars/starsbarProgressBg"),
                                          assets.getTexture("bars/starsbarProgressbar"), Point(), false,
                                          core::LinearProgress::VERTICAL_SCALE));
  LayoutManager::apply(*_meter, "StarsBar.pbbg");
}

void StarsBar::made() {
  StarMeter::made();
  constexpr double marks[] = {0.7, 0.35, 0};  // from the top
  for (size_t i = 0; i < stars.size(); ++i) {
    Image &holder = *stars[i].holder, &bright = *stars[i].bright;
    holder.y = marks[i] * _meter->height();
    bright.y = holder.y + bright.height() / 2 + 5;
  }
  on<&StarsBar::onTouch>(TouchEvent::TOUCH, *this);
}

void StarsBar::onTouch(const TouchEvent& event) {
  const Touch* touch = event.on(*this);
  if (!touch || touch->phase == Phase::ended) return hideTip();
  if (touch->phase != Phase::moved) showTip(touch->in(*this));
}

}  // namespace game
