#include "view/map/MapAnimation2.h"

#include "controller/Context.h"
#include "core/managers/AnimationsManager.h"
#include "platform/Machine.h"

using namespace core;
using namespace platform;

namespace game {
namespace {

constexpr double fadeTime = 0.5;

// A whole number from the range; 0 from an empty one.
int pick(const std::vector<double>& range) {
  return range.size() < 2 ? 0 : toInt32(roundHalfUp(MathUtil::randomNumber(range[0], range[1])));
}

// A way that stays in the area, to either side where both have room; 0 when none of ten drawn ones does.
double drawWay(const std::vector<double>& lengths, double at, double lowest, double highest) {
  for (int tries = 0; tries < 10; ++tries) {
    double way = pick(lengths);
    bool back = at - way >= lowest, on = at + way <= highest;
    if (back || on) return back && (!on || MathUtil::flipCoin()) ? -way : way;
  }
  return 0;
}

}  // namespace

void MapAnimation2::made() {
  Container::made();
  touchable = false;
  _armature = Context::animationsManager().createArmature(vo->type, "mapsanim");
  if (!_armature) return;
  _anim = add(_armature->display());
  _armature->on<&MapAnimation2::onIdleEnd>(Armature::COMPLETE, *this);
  start(true);
}

void MapAnimation2::onDispose() {
  if (_armature) disabled();
  Container::onDispose();
}

void MapAnimation2::enabled() {
  if (!_armature || !std::exchange(_stopped, false)) return;
  alpha = 0;
  _fade = machine().tweens.to(*this, fadeTime, {{&alpha, 1}});
  start(false);
}

void MapAnimation2::disabled() {
  if (!_armature || std::exchange(_stopped, true)) return;
  for (const auto& tween : {_way, _fade})
    if (tween) tween->kill();
  machine().clock.cancel(_pause);
  _armature->stop();
}

void MapAnimation2::start(bool moves) {
  if (vo->irregular) {
    _anim->x = _corner.x + vo->x, _anim->y = _corner.y + vo->y;
    return idle(vo->delay.empty() ? 0 : Armature::asDataSays);
  }
  if (moves) {
    _anim->x = _corner.x + pick({double(vo->x0), double(vo->x1)});
    _anim->y = _corner.y + pick({double(vo->y0), double(vo->y1)});
  }
  if (!vo->irregularDynamic) return walk();
  if (vo->allowRevert && MathUtil::flipCoin()) _anim->scaleX *= -1;
  idle(Armature::asDataSays);
}

void MapAnimation2::idle(int plays) { _armature->play("idle", plays, 0); }

void MapAnimation2::onIdleEnd() {
  _pause = machine().clock.after(pick(vo->delay), {*this, [this] {
                                                     if (vo->irregular || vo->irregularDynamic)
                                                       start(true);
                                                     else
                                                       walk();
                                                   }});
}

void MapAnimation2::walk() {
  double across = drawWay(vo->deltaX, _anim->x - _corner.x, vo->x0, vo->x1);
  double down = drawWay(vo->deltaY, _anim->y - _corner.y, vo->y0, vo->y1);
  double length = std::hypot(across, down);
  if (length == 0 || vo->speed <= 0) return idle(std::max(1, pick(vo->idleCount)));
  if (across) _anim->scaleX = (across > 0) == vo->reverted ? -1 : 1;
  _armature->play("walk", 0);
  _way = machine().tweens.to(*_anim, length / vo->speed,
                             {{&_anim->x, _anim->x + across}, {&_anim->y, _anim->y + down}},
                             {.ease = ease::linear, .done = {*this, [this] { arrive(); }}});
}

void MapAnimation2::arrive() {
  int plays = pick(vo->idleCount);
  if (plays > 0 && MathUtil::flipCoin())
    idle(plays);
  else
    walk();
}

}  // namespace game
