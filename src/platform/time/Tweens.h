#pragma once

#include <memory>
#include <vector>

#include "platform/base/Geometry.h"
#include "platform/base/Owner.h"
#include "platform/time/Ease.h"

namespace platform {

class Tweens;

// Where a number goes. The number lies inside the tween's owner.
struct Goal {
  double* number;
  double value;
  bool relative = false;  // by this much, from where it is when the tween starts
};

struct TweenOptions {
  double delay = 0;
  Ease ease = ease::quadOut;
  int repeat = 0;       // how often again; -1 = for ever
  bool yoyo = false;    // every second run goes back
  bool frames = false;  // times are counted in frames, not in seconds
  Call<> start, update, done;
};

// A movement of numbers over time. It reads its start values when it starts, after its delay. Once its owner
// is disposed or gone it does nothing.
class Tween : public std::enable_shared_from_this<Tween> {
 public:
  void kill() { _active = false; }
  void finish();                           // jumps to the end and calls `done`, unless it has done so already
  bool active() const { return _active; }  // also while it waits for its delay

 private:
  friend class Tweens;
  friend class Sequence;
  struct Track {
    double* number;
    double value;
    bool relative;
    double from, to;
  };
  struct Path;

  bool alive() const { return !_owner.expired() && !_raw->disposed(); }
  double total() const;
  double end() const { return _options.repeat < 0 ? _time : total(); }  // of an endless one: its first run's
  void begin();
  void apply(double at);
  void advance(double by);
  void rewind(double delay);
  void list();

  Tweens* _tweens = nullptr;
  std::weak_ptr<Owner> _owner;
  Owner* _raw = nullptr;
  std::vector<Track> _tracks;
  std::shared_ptr<Path> _path;
  TweenOptions _options;
  double _time = 0, _at = 0;
  bool _read = false;    // the start values
  bool _begun = false;   // `start` was called
  bool _active = false;  // moves at each tick
  bool _listed = false;  // is in the list of all, which drops it after the tick if it isn't active
};

// The frame clock: moves all tweens, delayed calls, clips and particles in one pass, in the order in which
// they were made. It stands while the engine is stopped, and that time isn't made up later.
class Tweens {
 public:
  // A tween of 0 seconds without a delay sets its end values at once and calls back. Several tweens of one
  // number run side by side; the youngest wins.
  std::shared_ptr<Tween> to(Owner& owner, double time, std::vector<Goal> goals, TweenOptions options = {});
  // From these values to the present ones. The start values are in place at once, also when a delay follows.
  std::shared_ptr<Tween> from(Owner& owner, double time, std::vector<Goal> goals, TweenOptions options = {});

  // Along a smooth curve that starts at the present position, goes through every point and ends at the last;
  // at an even speed when the ease is linear. `angle`, when given, turns with the curve (radians). More goals
  // run beside it.
  struct Way {
    double *x, *y;
    std::vector<Point> through;
    double* angle = nullptr;
  };
  std::shared_ptr<Tween> along(Owner& owner, double time, Way way, std::vector<Goal> goals = {},
                               TweenOptions options = {});

  // Calls later, at the next tick at the earliest.
  std::shared_ptr<Tween> after(double seconds, Call<> call);
  std::shared_ptr<Tween> afterFrames(int frames, Call<> call);

  // Calls at each tick, with the seconds since the last one, until the owner is gone.
  void each(Call<double> call);

  void killAll(const Owner& owner);  // also those that wait for their delay
  bool moves(const double& number) const;

  void advance(double seconds);
  double now() const { return _now; }

 private:
  friend class Tween;
  friend class Sequence;
  std::shared_ptr<Tween> make(Owner& owner, double time, std::vector<Goal> goals, TweenOptions options);
  std::shared_ptr<Tween> begin(std::shared_ptr<Tween> tween);

  std::vector<std::shared_ptr<Tween>> _all;
  std::vector<Call<double>> _each;
  double _now = 0;
};

}  // namespace platform
