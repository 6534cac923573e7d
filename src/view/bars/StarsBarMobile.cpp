#include "view/bars/StarsBarMobile.h"

#include <numbers>

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LayoutManager.h"
#include "core/utils/DisplayUtil.h"
#include "util/Pivot.h"

using namespace platform;
using core::LayoutManager;

namespace game {
namespace {

constexpr double EMPTY = 134 * std::numbers::pi / 180;  // the hand's angle; full = 0

}  // namespace

void StarsBarMobile::createMeter() {
  core::AssetsManager& assets = Context::assetsManager();
  auto back = add(make<Image>(assets.getTexture("bars/topStarsbarBg")));
  LayoutManager::apply(*back, "StarsBar.bg");
  _progress = add(make<Image>(assets.getTexture("bars/topStarsbarProgress")));
  LayoutManager::apply(*_progress, "StarsBar.pb");
  pivotToMiddle(*_progress);
  fill(0);
}

void StarsBarMobile::made() {
  StarMeter::made();
  for (Star& star : stars) star.bright->y = star.holder->y + star.bright->height() / 2 + 7;
  core::DisplayUtil::addTouchAction(*this, {.onPress = {*this,
                                                        [this] {
                                                          showTip({100, 100});
                                                        }},
                                            .onRelease = {*this, [this] { hideTip(); }}});
}

void StarsBarMobile::fill(double share) { _progress->rotation = EMPTY * (1 - share); }

}  // namespace game
