#include "pack/tool/sound/Wave.h"

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace game {

std::vector<float> Curve::over(size_t samples) const {
  std::vector<float> out(samples, float(_points.back().value));
  size_t from = size_t(_points.front().second * sampleRate);
  std::fill_n(out.begin(), std::min(from, samples), float(_points.front().value));
  for (size_t p = 1; p < _points.size(); ++p) {
    size_t to = size_t(_points[p].second * sampleRate);
    double a = _points[p - 1].value, b = _points[p].value, steps = double(std::max<size_t>(to - from, 1));
    bool even = a > 0 && b > 0;
    double factor = even ? std::pow(b / a, 1 / steps) : 1, step = even ? 0 : (b - a) / steps;
    for (size_t i = from; i < std::min(to, samples); ++i) {
      out[i] = float(a);
      a = a * factor + step;
    }
    from = to;
  }
  return out;
}

Wave Wave::gain(double factor) const {
  Wave out = *this;
  for (float& s : out.samples) s *= float(factor);
  return out;
}

Wave Wave::shape(const Curve& loudness) const {
  Wave out = *this;
  std::vector<float> levels = loudness.over(samples.size());
  for (size_t i = 0; i < samples.size(); ++i) out.samples[i] *= levels[i];
  return out;
}

// A state-variable filter: stays calm while its frequency moves.
Wave Wave::filter(Pass pass, const Curve& hz, double resonance) const {
  Wave out = *this;
  std::vector<float> centre = hz.over(samples.size());
  double k = 1 / resonance, g = 0, a = 0, held1 = 0, held2 = 0;
  for (size_t i = 0; i < samples.size(); ++i) {
    if (i % 16 == 0) {
      g = std::tan(pi * std::clamp<double>(centre[i], 10, 20000) / sampleRate);
      a = 1 / (1 + g * (g + k));
    }
    double in = samples[i], rest = in - held2;
    double band = a * (held1 + g * rest), low = held2 + g * band;
    held1 = 2 * band - held1;
    held2 = 2 * low - held2;
    out.samples[i] = float(pass == Pass::low ? low : pass == Pass::band ? k * band : in - k * band - low);
  }
  return out;
}

Wave Wave::low(const Curve& hz, double resonance) const { return filter(Pass::low, hz, resonance); }
Wave Wave::high(const Curve& hz, double resonance) const { return filter(Pass::high, hz, resonance); }
Wave Wave::band(const Curve& hz, double resonance) const { return filter(Pass::band, hz, resonance); }

Wave Wave::drive(double amount) const {
  Wave out = *this;
  for (float& s : out.samples) s = float(std::tanh(s * amount) / std::tanh(amount));
  return out;
}

Wave Wave::times(const Wave& other) const {
  Wave out = *this;
  for (size_t i = 0; i < samples.size(); ++i)
    out.samples[i] *= i < other.samples.size() ? other.samples[i] : 0;
  return out;
}

Wave& Wave::add(const Wave& other, double second, double factor) {
  size_t from = size_t(second * sampleRate);
  samples.resize(std::max(samples.size(), from + other.samples.size()));
  for (size_t i = 0; i < other.samples.size(); ++i) samples[from + i] += float(factor * other.samples[i]);
  return *this;
}

Wave sine(double seconds, const Curve& hz) {
  Wave out(seconds);
  std::vector<float> pitch = hz.over(out.samples.size());
  double turn = 0;
  for (size_t i = 0; i < pitch.size(); ++i) {
    out.samples[i] = float(std::sin(2 * pi * turn));
    turn += pitch[i] / sampleRate;
    turn -= std::floor(turn);
  }
  return out;
}

Wave saw(double seconds, const Curve& hz) {
  Wave out(seconds);
  std::vector<float> pitch = hz.over(out.samples.size());
  double turn = 0.5;
  for (size_t i = 0; i < pitch.size(); ++i) {
    double step = pitch[i] / sampleRate, value = 2 * turn - 1;
    // Rounds the jump off, so that no overtone is mirrored at half the sample rate.
    if (turn < step)
      value += std::pow(1 - turn / step, 2);
    else if (turn > 1 - step)
      value -= std::pow(1 - (1 - turn) / step, 2);
    out.samples[i] = float(value);
    turn += step;
    turn -= std::floor(turn);
  }
  return out;
}

double chance(unsigned seed, unsigned index) {
  uint64_t z = (uint64_t(seed) << 32 | index) + 0x9e3779b97f4a7c15u;
  z = (z ^ z >> 30) * 0xbf58476d1ce4e5b9u;
  z = (z ^ z >> 27) * 0x94d049bb133111ebu;
  return double((z ^ z >> 31) >> 11) * 0x1p-53;
}

Wave noise(double seconds, unsigned seed) {
  Wave out(seconds);
  for (size_t i = 0; i < out.samples.size(); ++i) out.samples[i] = float(2 * chance(seed, unsigned(i)) - 1);
  return out;
}

}  // namespace game
