#include "platform/time/Tweens.h"

#include <algorithm>
#include <cmath>
#include <exception>
#include <limits>
#include <utility>

namespace platform {

// A chain of cubic pieces through the given points, measured so that a share of the way finds its place.
struct Tween::Path {
  Tweens::Way way;
  std::vector<Point> points;    // the start and all that follow
  std::vector<double> lengths;  // at each of `steps` places a piece
  static constexpr int steps = 24;

  void start() {
    points.assign(1, {*way.x, *way.y});
    for (Point p : way.through)
      if (!(p == points.back())) points.push_back(p);
    lengths.assign(1, 0);
    Point last = points[0];
    for (int i = 1; i <= steps * int(points.size() - 1); ++i) {
      Point here = at(double(i) / steps);
      lengths.push_back(lengths.back() + (here - last).length());
      last = here;
    }
  }

  // Where the curve heads at a point.
  Point heading(size_t i) const {
    Point way = points[std::min(i + 1, points.size() - 1)] - points[i ? i - 1 : 0];
    double length = way.length();
    return length > 0 ? way * (1 / length) : Point();
  }

  // `place`: the piece's number and how far in it.
  Point at(double place) const {
    if (points.size() < 2) return points[0];
    size_t piece = std::min(size_t(place), points.size() - 2);
    double t = place - double(piece), u = 1 - t;
    Point a = points[piece], d = points[piece + 1];
    double reach = (d - a).length() / 3;
    Point b = a + heading(piece) * reach, c = d - heading(piece + 1) * reach;
    return a * (u * u * u) + b * (3 * u * u * t) + c * (3 * u * t * t) + d * (t * t * t);
  }

  double place(double share) const {
    double wanted = share * lengths.back();
    auto next = std::ranges::upper_bound(lengths, wanted);
    if (next == lengths.end()) return double(lengths.size() - 1) / steps;
    if (next == lengths.begin()) return 0;
    return (double(next - lengths.begin() - 1) + (wanted - *(next - 1)) / (*next - *(next - 1))) / steps;
  }

  void apply(double share) {
    share = std::clamp(share, 0.0, 1.0);
    Point here = share == 1 ? points.back() : at(place(share));
    *way.x = here.x;
    *way.y = here.y;
    if (!way.angle || lengths.back() <= 0) return;
    constexpr double near = 0.5 / steps;
    double middle = std::clamp(place(share), near, double(points.size() - 1) - near);
    Point ahead = at(middle + near) - at(middle - near);
    if (ahead.length() > 0) *way.angle = std::atan2(ahead.y, ahead.x);
  }
};

double Tween::total() const {
  if (_options.repeat < 0) return std::numeric_limits<double>::infinity();
  return _time + _options.repeat * (_time + _options.repeatDelay);
}

double Tween::end() const { return _options.repeat < 0 ? _time : total(); }

double Tween::progress() const { return _time > 0 ? std::clamp(_at / _time, 0.0, 1.0) : _at >= 0; }

void Tween::readStart() {
  if (std::exchange(_read, true)) return;
  for (Track& track : _tracks) {
    track.from = *track.number;
    track.to = track.relative ? track.from + track.value : track.value;
  }
  if (_path) _path->start();
}

void Tween::apply(double at) {
  double run = _time + _options.repeatDelay;
  double runs = run > 0 ? std::floor(at / run) : _options.repeat;
  if (_options.repeat >= 0) runs = std::min(runs, double(_options.repeat));
  double share = _time > 0 ? (at - runs * run) / _time : 1;
  share = share < 1e-9 ? 0 : share > 1 - 1e-9 ? 1 : share;  // sums of steps are never exact
  if (_options.yoyo && std::fmod(runs, 2) == 1) share = 1 - share;
  double eased = share <= 0 ? 0 : share >= 1 ? 1 : _options.ease(share);
  for (Track& track : _tracks)
    *track.number = eased == 1 ? track.to : track.from + (track.to - track.from) * eased;
  if (_path) _path->apply(eased);
}

void Tween::begin() {
  readStart();
  if (!std::exchange(_begun, true)) _options.start();
}

void Tween::advance(double by) {
  auto self = shared_from_this();
  _at += _backwards ? -by : by;
  if (_at < -1e-9 && !_backwards) return;  // many small steps don't add up exactly
  begin();
  if (!alive() || !_listed) return;
  bool over = _backwards ? _at <= 1e-9 : _at >= total() - 1e-9;
  if (over) _at = _backwards ? 0 : total();
  apply(std::max(_at, 0.0));
  _options.update();
  if (!over || !_listed) return;
  _listed = false;
  bool back = std::exchange(_backwards, false);
  (back ? _options.back : _options.done)();
}

void Tween::list() {
  if (!alive()) return;
  _listed = true;
  if (!std::exchange(_held, true)) _tweens->_all.push_back(shared_from_this());
}

void Tween::play() {
  _paused = _backwards = false;
  if (!complete()) list();
}

void Tween::rewind(double delay) {
  if (_read && alive()) apply(0);
  _at = -delay;
  _paused = _backwards = _begun = false;
}

void Tween::restart(bool withDelay) {
  rewind(withDelay ? _options.delay : 0);
  list();
}

void Tween::reverse(bool fromEnd) {
  if (!alive()) return;
  readStart();
  if (fromEnd || _at < 0) _at = end();
  if (fromEnd) apply(_at);
  _paused = false;
  _backwards = true;
  list();
}

void Tween::kill() { _listed = false; }

void Tween::finish() {
  if (!alive() || complete()) return;
  auto self = shared_from_this();
  begin();
  _listed = _backwards = false;
  _at = end();
  apply(_at);
  _options.update();
  _options.done();
}

std::shared_ptr<Tween> Tweens::make(Owner& owner, double time, std::vector<Goal> goals,
                                    TweenOptions options) {
  auto tween = std::make_shared<Tween>();
  tween->_tweens = this;
  tween->_owner = owner.weak_from_this();
  assert(!tween->_owner.expired() && "tweens are for objects that stand: not in constructors");
  tween->_raw = &owner;
  for (const Goal& goal : goals) tween->_tracks.push_back({goal.number, goal.value, goal.relative, 0, 0});
  tween->_time = std::max(time, 0.0);
  tween->_at = -options.delay;
  tween->_paused = options.paused;
  tween->_options = std::move(options);
  return tween;
}

std::shared_ptr<Tween> Tweens::begin(std::shared_ptr<Tween> tween) {
  tween->list();
  if (!tween->_paused && tween->total() == 0 && tween->_options.delay <= 0) tween->advance(0);
  return tween;
}

std::shared_ptr<Tween> Tweens::to(Owner& owner, double time, std::vector<Goal> goals, TweenOptions options) {
  return begin(make(owner, time, std::move(goals), std::move(options)));
}

std::shared_ptr<Tween> Tweens::from(Owner& owner, double time, std::vector<Goal> goals,
                                    TweenOptions options) {
  auto tween = make(owner, time, std::move(goals), std::move(options));
  tween->_read = true;
  for (Tween::Track& track : tween->_tracks) {
    track.to = *track.number;
    track.from = track.relative ? track.to + track.value : track.value;
    *track.number = track.from;
  }
  return begin(std::move(tween));
}

std::shared_ptr<Tween> Tweens::along(Owner& owner, double time, Way way, std::vector<Goal> goals,
                                     TweenOptions options) {
  auto tween = make(owner, time, std::move(goals), std::move(options));
  tween->_path = std::make_shared<Tween::Path>();
  tween->_path->way = std::move(way);
  return begin(std::move(tween));
}

std::shared_ptr<Tween> Tweens::after(double seconds, Call<> call) {
  if (!call.owner()) return std::make_shared<Tween>();
  auto tween = make(*call.owner(), 0, {}, {.delay = seconds, .done = call});
  tween->list();
  return tween;
}

std::shared_ptr<Tween> Tweens::afterFrames(int frames, Call<> call) {
  auto tween = after(frames, std::move(call));
  tween->_options.frames = true;
  return tween;
}

void Tweens::each(Call<double> call) { _each.push_back(std::move(call)); }

void Tweens::killAll(const Owner& owner) {
  for (auto& tween : _all)
    if (tween->_raw == &owner && !tween->_owner.expired()) tween->kill();
}

bool Tweens::moves(const double& number) const {
  return std::ranges::any_of(_all, [&](const auto& tween) {
    if (!tween->active() || !tween->alive()) return false;
    if (tween->_path && (tween->_path->way.x == &number || tween->_path->way.y == &number)) return true;
    return std::ranges::any_of(tween->_tracks, [&](const auto& track) { return track.number == &number; });
  });
}

void Tweens::advance(double seconds) {
  _now += seconds;
  ++_frame;
  std::exception_ptr failure;  // of one tween or call: it ends, and all others go on
  for (size_t i = 0, count = _all.size(); i < count;
       ++i) {  // the list may grow; newcomers wait for the next tick
    Tween& tween = *_all[i];
    if (!tween.alive()) tween.kill();
    if (!tween._listed || tween._paused) continue;
    try {
      tween.advance(tween._options.frames ? 1 : seconds);
    } catch (...) {  // it would do so in each frame
      tween.kill();
      if (!failure) failure = std::current_exception();
    }
  }
  std::erase_if(_all, [](const auto& tween) { return !(tween->_held = tween->_listed); });
  for (size_t i = 0, count = _each.size(); i < count; ++i) {
    Call<double> call = _each[i];  // the list may grow
    try {
      call(seconds);
    } catch (...) {
      _each[i] = {};
      if (!failure) failure = std::current_exception();
    }
  }
  std::erase_if(_each, [](const Call<double>& call) { return !call.alive(); });
  if (failure) std::rethrow_exception(failure);
}

}  // namespace platform
