/*
 * Moves a whole number in a text field towards its target with a tween over a double, and writes
 * the value anew at each update. A new target, a direct set and a clear first kill the running
 * tween, so an old count can't overwrite them. The number last written is also where the next
 * count starts, so an interrupted count goes on from what is shown.
 */
#include "core/ui/TweenedTextField.h"

#include <cmath>

#include "core/managers/SoundsManager.h"
#include "platform/Machine.h"

using namespace platform;

namespace core {

TweenedTextField::TweenedTextField(std::shared_ptr<TextField> txt, DelayType delayType, double duration,
                                   Transform transform, Call<> complete)
    : _txt(std::move(txt)),
      _delayType(delayType),
      _duration(duration),
      _transform(transform),
      _complete(std::move(complete)) {
  if (_duration == 0)
    _duration = delayType == VARIABLE_DELAY ? VARIABLE_TWEEN_DURATION : FIXED_TWEEN_DURATION;
}

std::shared_ptr<Tween> TweenedTextField::setQueuedText(int value) {
  if (_tween) _tween->kill();
  if (value == _currentValue && _txt->text().empty()) show(value);  // it was cleared
  if (value == _currentValue) return machine().tweens.to(*this, 0, {}, {.done = _complete});
  double time = _duration;
  // From 10 to 110 at 0.003 this takes 0.3 seconds. The difference is taken as a double, since two
  // distant ints could overflow.
  if (_delayType == VARIABLE_DELAY) time *= std::fabs(double(value) - _currentValue);
  _moving = _currentValue;
  Call<> step{*_txt, [this] { show(_moving); }};  // ends with the field
  return _tween = machine().tweens.to(*this, time, {{&_moving, double(value)}},
                                      {.ease = _easing, .update = step, .done = _complete});
}

void TweenedTextField::show(double value) {
  // Cuts off the fraction: 4.9 on the way from 0 to 5 still shows 4.
  _currentValue = int(value);
  _txt->text(_transform ? _transform(_currentValue) : std::to_string(_currentValue));
  if (_soundManager && !_countSound.empty()) _soundManager->playSound(_countSound);
}

void TweenedTextField::initialText(int value) {
  if (_tween) _tween->kill();
  show(value);
}

void TweenedTextField::clear() {
  if (_tween) _tween->kill();
  _currentValue = 0;
  _txt->text("");
}

void TweenedTextField::setSound(std::string countSound, SoundsManager& soundManager) {
  _countSound = std::move(countSound);
  _soundManager = &soundManager;
}

}  // namespace core
