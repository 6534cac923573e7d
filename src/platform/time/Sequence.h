#pragma once

#include "platform/time/Tweens.h"

namespace platform {

struct SequenceOptions {
  double delay = 0;
  int repeat = 0;  // how often again; -1 = for ever
  double repeatDelay = 0;
  bool frames = false;  // times are counted in frames, not in seconds; then the steps' are too
  Call<> done;
};

// Movements and calls in a row, side by side or overlapping. It stands until `play`, and needs nobody to hold
// it while it runs.
//   auto hop = std::make_shared<Sequence>(machine().tweens, *this);
//   hop->then(*ball, 0.2, {{&ball->y, 10}});
//   hop->call({*this, [this] { onTop(); }});
//   hop->then(*ball, 0.2, {{&ball->y, 100}}, ease::bounceOut);
//   hop->play();
class Sequence : public std::enable_shared_from_this<Sequence> {
 public:
  Sequence(Tweens& tweens, Owner& owner, SequenceOptions options = {});
  ~Sequence() { stop(); }
  Sequence(const Sequence&) = delete;
  Sequence& operator=(const Sequence&) = delete;

  // A step that begins `shift` after the end of all before it; a negative shift lets it begin earlier.
  void then(std::shared_ptr<Tween> step, double shift = 0);
  void then(Owner& owner, double time, std::vector<Goal> goals, Ease ease = ease::quadOut);
  void call(Call<> call);

  void play();  // from the start
  void stop();  // where it is

 private:
  struct Step {
    std::shared_ptr<Tween> tween;
    double at;
  };
  void run(double delay, int repeat);

  Tweens& _tweens;
  std::weak_ptr<Owner> _owner;
  SequenceOptions _options;
  std::vector<Step> _steps;
  double _length = 0;
  std::weak_ptr<Tween> _end;  // of this run; it holds the sequence
};

}  // namespace platform
