#include "platform/time/Sequence.h"

#include <algorithm>
#include <ranges>

namespace platform {

Sequence::Sequence(Tweens& tweens, Owner& owner, SequenceOptions options)
    : _tweens(tweens), _owner(owner.weak_from_this()), _options(std::move(options)) {}

void Sequence::then(std::shared_ptr<Tween> step, double shift) {
  assert(step->_options.frames == _options.frames && "a sequence counts either frames or seconds");
  step->kill();  // until the sequence plays it
  double at = std::max(_length + shift, 0.0) + step->_options.delay;
  _length = std::max(_length, at + step->end());
  _steps.push_back({std::move(step), at});
}

void Sequence::then(Owner& owner, double time, std::vector<Goal> goals, Ease ease) {
  then(_tweens.make(owner, time, std::move(goals), {.ease = ease, .frames = _options.frames}));
}

void Sequence::call(Call<> call) {
  if (Owner* owner = call.owner())
    then(_tweens.make(*owner, 0, {}, {.frames = _options.frames, .done = std::move(call)}));
}

void Sequence::play() { run(_options.delay, _options.repeat); }

void Sequence::run(double delay, int repeat) {
  stop();
  auto owner = _owner.lock();
  if (!owner) return;
  // The numbers go back in the reverse order; the steps move in their own.
  for (Step& step : _steps | std::views::reverse) step.tween->rewind(delay + step.at);
  for (Step& step : _steps) step.tween->list();
  bool last = repeat == 0;
  auto over = [self = shared_from_this(), last, repeat] {
    last ? self->_options.done() : self->run(0, repeat - 1);
  };
  double length = delay + _length + (last ? 0 : _options.repeatDelay);
  auto end =
      _tweens.make(*owner, 0, {}, {.delay = length, .frames = _options.frames, .done = {*owner, over}});
  end->list();
  _end = end;
}

void Sequence::stop() {
  for (Step& step : _steps) step.tween->kill();
  if (auto end = _end.lock()) end->kill();
}

}  // namespace platform
