#include "core/utils/MathUtil.h"

#include "core/utils/Rndm.h"
#include "platform/Machine.h"

using platform::machine;
using platform::Point;

namespace core {

double MathUtil::roundNumber(double value, int decimals, Rounding type) {
  double unit = std::pow(10, decimals), scaled = value * unit;
  if (type == ROUND_CEIL) return std::ceil(scaled) / unit;
  return (type == ROUND_FLOOR ? std::floor(scaled) : platform::roundHalfUp(scaled)) / unit;
}

MathUtil::Polar MathUtil::toPolar(Point pos) {
  double slope = pos.y / pos.x;
  return {pos.length(), std::isnan(slope) ? 0 : std::atan(slope) * 180 / std::numbers::pi};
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

}  // namespace core
