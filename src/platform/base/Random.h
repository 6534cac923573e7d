#pragma once

#include <cstdint>

namespace platform {

// The game's only source of chance, handed in from outside so that tests can fix it.
class Random {
 public:
  explicit Random(uint64_t seed = 1) : _state(seed) {}
  void seed(uint64_t seed) { _state = seed; }
  // Uniform, 0 included, 1 not.
  double operator()() { return double(next() >> 11) * 0x1p-53; }

 private:
  uint64_t next() {  // splitmix64
    uint64_t z = _state += 0x9e3779b97f4a7c15;
    z = (z ^ (z >> 30)) * 0xbf58476d1ce4e5b9;
    z = (z ^ (z >> 27)) * 0x94d049bb133111eb;
    return z ^ (z >> 31);
  }
  uint64_t _state;
};

}  // namespace platform
