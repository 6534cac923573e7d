#include "core/utils/Rndm.h"

namespace core {

Rndm& Rndm::instance() {
  static Rndm shared;
  return shared;
}

double Rndm::random() {
  _currentSeed = uint32_t(uint64_t(_currentSeed) * 16807 % 2147483647);
  return _currentSeed / 2147483647.0 + 2.33e-10;
}

double Rndm::number(double min, double max) {
  if (std::isnan(max)) max = std::exchange(min, 0);
  return random() * (max - min) + min;
}

}  // namespace core
