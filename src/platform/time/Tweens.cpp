#include "platform/time/Tweens.h"

#include <algorithm>
#include <cmath>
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
  return _options.repeat < 0 ? std::numeric_limits<double>::infinity() : _time * (_options.repeat + 1);
}

void Tween::begin() {
  if (!std::exchange(_read, true)) {
    for (Track& track : _tracks) {
      track.from = *track.number;
      track.to = track.relative ? track.from + track.value : track.value;
    }
    if (_path) _path->start();
  }
  if (!std::exchange(_begun, true)) _options.start();
}

void Tween::apply(double at) {
  double runs = _time > 0 ? std::floor(at / _time) : _options.repeat;
  if (_options.repeat >= 0) runs = std::min(runs, double(_options.repeat));
  double share = _time > 0 ? at / _time - runs : 1;
  share = share < 1e-9 ? 0 : share > 1 - 1e-9 ? 1 : share;  // sums of steps are never exact
  if (_options.yoyo && std::fmod(runs, 2) == 1) share = 1 - share;
  double eased = share <= 0 ? 0 : share >= 1 ? 1 : _options.ease(share);
  for (Track& track : _tracks)
    *track.number = eased == 1 ? track.to : track.from + (track.to - track.from) * eased;
  if (_path) _path->apply(eased);
}

void Tween::advance(double by) {
  auto self = shared_from_this();
  _at += by;
  if (_at < -1e-9) return;  // many small steps don't add up exactly
  begin();
  if (!alive() || !_active) return;
  bool over = _at >= total() - 1e-9;
  if (over) _at = total();
  apply(std::max(_at, 0.0));
  _options.update();
  if (!over || !_active) return;
  _active = false;
  _options.done();
}

void Tween::list() {
  if (!alive()) return;
  _active = true;
  if (!std::exchange(_listed, true)) _tweens->_all.push_back(shared_from_this());
}

void Tween::rewind(double delay) {
  if (_read && alive()) apply(0);
  _at = -delay;
  _begun = false;
}

void Tween::finish() {
  if (!alive() || _at >= total()) return;
  auto self = shared_from_this();
  begin();
  _active = false;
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
  tween->_options = std::move(options);
  return tween;
}

std::shared_ptr<Tween> Tweens::begin(std::shared_ptr<Tween> tween) {
  tween->list();
  if (tween->total() == 0 && tween->_options.delay <= 0) tween->advance(0);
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

// What throws is dropped first: it would do so at each tick, and keep all after it from moving.
void Tweens::advance(double seconds) {
  _now += seconds;
  for (size_t i = 0, count = _all.size(); i < count; ++i) {  // new ones wait for the next tick
    Tween& tween = *_all[i];
    if (!tween.alive()) tween.kill();
    if (!tween._active) continue;
    try {
      tween.advance(tween._options.frames ? 1 : seconds);
    } catch (...) {
      tween.kill();
      throw;
    }
  }
  std::erase_if(_all, [](const auto& tween) { return !(tween->_listed = tween->_active); });
  for (size_t i = 0, count = _each.size(); i < count; ++i) {
    Call<double> call = _each[i];  // the list may grow
    try {
      call(seconds);
    } catch (...) {
      _each[i] = {};
      throw;
    }
  }
  std::erase_if(_each, [](const Call<double>& call) { return !call.alive(); });
}

}  // namespace platform
