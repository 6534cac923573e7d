#pragma once

#include <cmath>
#include <numbers>
#include <optional>
#include <span>

#include "platform/base/Geometry.h"

namespace core {

class Rndm;

// Numbers and chance. What is drawn here comes from the machine's own source, unless a seeded one is given.
class MathUtil {
 public:
  static double clampNumber(double v, double min = 0, double max = 1) {
    return v < min ? min : v > max ? max : v;
  }
  static bool inFullRange(double n, double min, double max) { return min <= n && n <= max; }
  static bool inFullRangeArray(double n, std::span<const double> range) {  // [lowest, highest]
    return range.size() > 1 && inFullRange(n, range[0], range[1]);
  }

  enum Rounding { ROUND_FLOOR, ROUND_CEIL, ROUND_ROUND };
  static double roundNumber(double value, int decimals = 2, Rounding type = ROUND_FLOOR);

  static double degreesToRadians(double degrees) {
    return std::isnan(degrees) ? 0 : degrees * std::numbers::pi / 180;
  }

  struct Polar {
    double r = 0, q = 0;  // q in degrees
  };
  // The angle lies between -90 and 90: a point on the left has that of the opposite one.
  static Polar toPolar(platform::Point pos);
  static platform::Point toCartesian(Polar pos);

  static int randomInt(int min, int max);  // both included
  static double randomNumber(double min, double max);
  static bool flipCoin(double trueChance = 0.5);

  // An index, each as likely as its weight says; none when they are all 0. Draws once in any case.
  static std::optional<int> chanceQuantityFrom(std::span<const int> chances, Rndm* rdn = nullptr);
};

}  // namespace core
