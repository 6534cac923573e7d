#pragma once

#include <array>
#include <cmath>
#include <numbers>
#include <optional>
#include <span>
#include <string>

#include "platform/base/Geometry.h"
#include "platform/base/Numbers.h"

namespace core {

class Rndm;

// Numbers and chance. What is drawn here comes from the machine's own source, unless a seeded one is given.
class MathUtil {
 public:
  static int signum(double nr) { return (nr > 0) - (nr < 0); }
  static double sum(std::span<const double> numbers);
  static double average(std::span<const double> numbers) { return sum(numbers) / double(numbers.size()); }
  static double clampNumber(double v, double min = 0, double max = 1) {
    return v < min ? min : v > max ? max : v;
  }
  enum Rounding { ROUND_FLOOR, ROUND_CEIL, ROUND_ROUND };
  static double roundNumber(double value, int decimals = 2, Rounding type = ROUND_FLOOR);
  // Its four bytes, the lowest first: 255 gives "ff000000".
  static std::string toHex(int n, bool bigEndian = false);

  // Ranges are [lowest, highest]. A full range holds its upper bound, the others don't.
  static bool inRange(double n, double min, double max) { return min <= n && n < max; }
  static bool inRangeArray(double n, std::span<const double> range) {
    return range.size() > 1 && inRange(n, range[0], range[1]);
  }
  static bool inFullRange(double n, double min, double max) { return min <= n && n <= max; }
  static bool inFullRangeArray(double n, std::span<const double> range) {
    return range.size() > 1 && inFullRange(n, range[0], range[1]);
  }

  // Angles. What is no number turns into 0.
  static constexpr double TWO_PI = 2 * std::numbers::pi;
  static double radiansToDegrees(double radians) {
    return std::isnan(radians) ? 0 : radians * 180 / std::numbers::pi;
  }
  static double degreesToRadians(double degrees) {
    return std::isnan(degrees) ? 0 : degrees * std::numbers::pi / 180;
  }
  // The same direction within half a turn to either side.
  static double unwrapRadian(double r) { return unwrap(r, TWO_PI); }
  static double unwrapDegrees(double r) { return unwrap(r, 360); }

  struct Polar {
    double r = 0, q = 0;  // q in degrees
  };
  static double length(double x, double y) { return std::hypot(x, y); }
  // The angle lies between -90 and 90: a point on the left has that of the opposite one.
  static Polar toPolar(platform::Point pos);
  static platform::Point toCartesian(Polar pos);

  static int randomInt(int min, int max);  // both included
  static double randomNumber(double min, double max);
  static bool flipCoin(double trueChance = 0.5);
  // An index, each as likely as its weight says; none when they are all 0. Draws once in any case.
  static std::optional<int> chanceQuantityFrom(std::span<const int> chances, Rndm* rdn = nullptr);

  // The padding keeps off the left and upper edges only.
  static platform::Point randomPositionRectangle(const platform::Rect& rectangle, double padding = 0);
  // On the circle, or anywhere on its disc, mostly near the middle. The interval is in degrees.
  static platform::Point randomPositionCircle(platform::Point center, double radius, bool disc = false,
                                              std::array<double, 2> angleInterval = {0, 360});
  // Between both points; `percent` (0 to 1) in place of chance.
  static platform::Point randomPositionLine(platform::Point p1, platform::Point p2,
                                            double percent = platform::notGiven);

 private:
  static double unwrap(double angle, double turn);
};

}  // namespace core
