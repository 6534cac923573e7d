#include "view/level/StarsBarMobile.h"

#include <numbers>

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "core/utils/DisplayUtil.h"
#include "platform/display/Shape.h"
#include "util/Pivot.h"
#include "view/parts/Parts.h"

using namespace platform;

namespace game {
namespace {

constexpr double EMPTY = 134 * std::numbers::pi / 180;  // the hand's angle; full = 0
constexpr double FULL = 23 * std::numbers::pi / 180;    // where it then points, below the right

}  // namespace

void StarsBarMobile::createMeter() {
  Parts parts(*this, "StarsBar");
  auto back = parts.picture("bg", "bars/topStarsbarBg");
  back->name = "movesDial";
  _sap = add(make<Shape>());
  _sap->x = back->x, _sap->y = back->y;
  _progress = parts.picture("pb", "bars/topStarsbarProgress");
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

void StarsBarMobile::fill(double share) {
  double hand = EMPTY * (1 - share);
  _progress->rotation = hand;
  core::DisplayUtil::drawPieMaskTextured(*_sap, Context::assetsManager().getTexture("bars/topStarsbarFill"),
                                         (EMPTY - hand) / (2 * std::numbers::pi), 79, {80, 80}, hand + FULL,
                                         90);
}

}  // namespace game
