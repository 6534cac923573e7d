#include "view/map/BossEscapingView.h"

#include "controller/Context.h"
#include "core/managers/AnimationsManager.h"
#include "core/utils/AlignUtil.h"
#include "platform/Machine.h"

using namespace platform;

namespace game {
namespace {

constexpr double flightTime = 3, farAway = 0.4;  // seconds; its size at the end

}  // namespace

void BossEscapingView::playAnimation() {
  auto boss = Context::animationsManager().createArmature("defeatedbossAnim", "maps");
  if (!boss) return dispose();
  auto display = add(boss->display());
  boss->play("fly", 0);
  machine().tweens.to(*display, flightTime,
                      {{&display->scaleX, farAway},
                       {&display->scaleY, farAway},
                       {&display->y, -core::AlignUtil::screenSize().y}},
                      {.ease = ease::quadIn, .done = {*this, [this] { dispose(); }}});
}

}  // namespace game
