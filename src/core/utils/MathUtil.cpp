#include "core/utils/MathUtil.h"

#include <numeric>

#include "core/utils/Rndm.h"
#include "platform/Machine.h"

using platform::machine;
using platform::Point;

namespace core {

double MathUtil::sum(std::span<const double> numbers) {
  return std::accumulate(numbers.begin(), numbers.end(), 0.0);
}

double MathUtil::roundNumber(double value, int decimals, Rounding type) {
  double unit = std::pow(10, decimals), scaled = value * unit;
  if (type == ROUND_CEIL) return std::ceil(scaled) / unit;
  return (type == ROUND_FLOOR ? std::floor(scaled) : platform::roundHalfUp(scaled)) / unit;
}

std::string MathUtil::toHex(int n, bool bigEndian) {
  std::string text;
  for (int i = 0; i < 4; ++i) {
    uint32_t byte = uint32_t(n) >> 8 * (bigEndian ? 3 - i : i) & 255;
    for (uint32_t digit : {byte >> 4, byte & 15}) text += "0123456789abcdef"[digit];
  }
  return text;
}

double MathUtil::unwrap(double angle, double turn) {
  angle = std::fmod(angle, turn);
  return angle > turn / 2 ? angle - turn : angle < -turn / 2 ? angle + turn : angle;
}

MathUtil::Polar MathUtil::toPolar(Point pos) {
  double slope = pos.y / pos.x;
  return {pos.length(), radiansToDegrees(std::atan(slope))};
}

Point MathUtil::toCartesian(Polar pos) {
  double angle = degreesToRadians(pos.q);
  return {pos.r * std::cos(angle), pos.r * std::sin(angle)};
}

int MathUtil::randomInt(int min, int max) {
  return int(std::floor(machine().random() * (max + 1.0 - min) + min));
}
double MathUtil::randomNumber(double min, double max) { return machine().random() * (max - min) + min; }
bool MathUtil::flipCoin(double trueChance) { return machine().random() <= trueChance; }

std::optional<int> MathUtil::chanceQuantityFrom(std::span<const int> chances, Rndm* rdn) {
  int64_t total = 0, sum = 0;
  for (int chance : chances) total += chance;
  auto pick = int64_t((rdn ? rdn->random() : machine().random()) * double(total));
  for (size_t i = 0; i < chances.size(); ++i)
    if ((sum += chances[i]) > pick) return int(i);
  return std::nullopt;
}

Point MathUtil::randomPositionRectangle(const platform::Rect& rectangle, double padding) {
  return {rectangle.x + padding + machine().random() * (rectangle.width - padding),
          rectangle.y + padding + machine().random() * (rectangle.height - padding)};
}

Point MathUtil::randomPositionCircle(Point center, double radius, bool disc,
                                     std::array<double, 2> angleInterval) {
  return center + toCartesian({disc ? randomNumber(0, radius) : radius,
                               randomNumber(angleInterval[0], angleInterval[1])});
}

Point MathUtil::randomPositionLine(Point p1, Point p2, double percent) {
  return p1 + (p2 - p1) * (std::isnan(percent) ? machine().random() : percent);
}

}  // namespace core
