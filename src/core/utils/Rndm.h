#pragma once

#include <cmath>
#include <cstdint>
#include <utility>
#include <vector>

#include "platform/base/Numbers.h"

namespace core {

// Chance that a seed fixes: the same seed and the same calls give the same results on every device, for ever.
// Stored games depend on each bit of it, and on how often each function draws: once, `shuffle` once for each
// element.
class Rndm {
 public:
  explicit Rndm(uint32_t seed = 1) : _seed(seed), _currentSeed(seed) {}
  static Rndm& instance();  // the one that the game shares

  uint32_t seed() const { return _seed; }
  void seed(uint32_t value) { _seed = _currentSeed = value; }
  uint32_t currentSeed() const { return _currentSeed; }
  void reset() { _currentSeed = _seed; }  // back to the seed: the same draws follow again

  double random();  // neither 0 nor 1 ever
  // With one bound only, from 0 to it. The upper bound is excluded.
  double number(double min, double max = platform::notGiven);
  int integer(double min, double max = platform::notGiven) { return int(std::floor(number(min, max))); }
  bool boolean(double chance = 0.5) { return random() < chance; }
  int sign(double chance = 0.5) { return boolean(chance) ? 1 : -1; }
  int bit(double chance = 0.5) { return boolean(chance); }

  template <class T>
  void shuffle(std::vector<T>& array) {
    for (T& element : array) std::swap(element, array[size_t(double(array.size()) * random())]);
  }
  // An empty array gives an empty element, and draws all the same.
  template <class T>
  T item(const std::vector<T>& array) {
    auto at = size_t(double(array.size()) * random());
    return array.empty() ? T() : array[at];
  }

 private:
  uint32_t _seed, _currentSeed;
};

}  // namespace core
