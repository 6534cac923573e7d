#include "view/duels/Fireworks.h"

#include "controller/Context.h"
#include "core/managers/AnimationsManager.h"
#include "core/utils/MathUtil.h"
#include "platform/Machine.h"

using namespace platform;

namespace game {

void Fireworks::made() {
  Container::made();
  touchable = false;
  for (int i = 0; i < 9; ++i) {
    auto rocket = Context::animationsManager().createArmature("fireworksAnim", "anima");
    if (!rocket) return;
    rocket->standAtStart("idle");
    auto display = add(rocket->display());
    display->x = core::MathUtil::randomNumber(0, _area.x);
    display->y = core::MathUtil::randomNumber(0, _area.y);
    machine().tweens.after(0.1 * i, {*display, [rocket] { rocket->play("idle", 0); }});
    machine().tweens.after(1.1 * (i + 1), {*display, [rocket] { rocket->dispose(); }});
  }
}

}  // namespace game
