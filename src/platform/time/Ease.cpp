#include "platform/time/Ease.h"

#include <cmath>
#include <numbers>
#include <utility>

namespace platform::ease {
namespace {
constexpr double overshoot = 1.70158;
constexpr double pi = std::numbers::pi;
}  // namespace

double linear(double t) { return t; }
double step(double t) { return t < 1 ? 0 : 1; }
double quadIn(double t) { return t * t; }
double quadOut(double t) { return t * (2 - t); }
double quadInOut(double t) { return t < 0.5 ? 2 * t * t : 1 - 2 * (1 - t) * (1 - t); }
double cubicIn(double t) { return t * t * t; }
double cubicOut(double t) { return 1 - cubicIn(1 - t); }
double cubicInOut(double t) { return t < 0.5 ? 4 * cubicIn(t) : 1 - 4 * cubicIn(1 - t); }
double sineIn(double t) { return 1 - std::cos(t * pi / 2); }
double sineOut(double t) { return std::sin(t * pi / 2); }
double sineInOut(double t) { return (1 - std::cos(t * pi)) / 2; }
double backIn(double t) { return t * t * ((overshoot + 1) * t - overshoot); }
double backOut(double t) { return 1 - backIn(1 - t); }
double bounceIn(double t) { return 1 - bounceOut(1 - t); }
double bounceOut(double t) {
  constexpr double k = 7.5625;
  if (t < 1 / 2.75) return k * t * t;
  if (t < 2 / 2.75) return t -= 1.5 / 2.75, k * t * t + 0.75;
  if (t < 2.5 / 2.75) return t -= 2.25 / 2.75, k * t * t + 0.9375;
  return t -= 2.625 / 2.75, k * t * t + 0.984375;
}
double elasticOut(double t) {
  if (t <= 0 || t >= 1) return t <= 0 ? 0 : 1;
  return std::pow(2, -10 * t) * std::sin((t - 0.075) * 2 * pi / 0.3) + 1;
}

Ease named(std::string_view name) {
  static constexpr std::pair<std::string_view, Ease> all[] = {
      {"linear", linear},       {"step", step},         {"quadIn", quadIn},       {"quadOut", quadOut},
      {"quadInOut", quadInOut}, {"cubicIn", cubicIn},   {"cubicOut", cubicOut},   {"cubicInOut", cubicInOut},
      {"sineIn", sineIn},       {"sineOut", sineOut},   {"sineInOut", sineInOut}, {"backIn", backIn},
      {"backOut", backOut},     {"bounceIn", bounceIn}, {"bounceOut", bounceOut}, {"elasticOut", elasticOut}};
  for (auto [known, ease] : all)
    if (known == name) return ease;
  return linear;
}

}  // namespace platform::ease
