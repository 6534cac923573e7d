#include "pack/tool/sound/Mix.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <iterator>
#include <numeric>

namespace game {
namespace {

// A filter needs a moment to settle: that of a loop begins a little before the start, in the loop's own end.
template <class Work>
Wave settled(const Wave& wave, bool loop, Work work) {
  if (!loop) return work(wave);
  std::ptrdiff_t before = std::min<std::ptrdiff_t>(std::ssize(wave.samples), sampleRate / 10);
  Wave longer = wave;
  longer.samples.insert(longer.samples.begin(), wave.samples.end() - before, wave.samples.end());
  Wave out = work(longer);
  out.samples.erase(out.samples.begin(), out.samples.begin() + before);
  return out;
}

// Leaves quiet parts alone and bends peaks, so that nothing goes beyond 0.92.
float soften(float s) {
  constexpr float calm = 0.6f, rest = 0.32f;
  float size = std::abs(s);
  return size <= calm ? s : std::copysign(calm + rest * std::tanh((size - calm) / rest), s);
}

}  // namespace

void Mix::add(const Wave& wave, double second, double level, const Curve& side) {
  size_t length = left.samples.size(), at = size_t(std::lround(second * sampleRate));
  std::vector<float> sides = side.over(wave.samples.size());
  for (size_t i = 0; i < wave.samples.size(); ++i, ++at) {
    if (at >= length && !loop) break;
    float s = wave.samples[i] * float(level), angle = float(pi / 4) * (1 + sides[i]);
    left.samples[at % length] += s * std::cos(angle);
    right.samples[at % length] += s * std::sin(angle);
  }
}

// Eight echoes that feed each other, each a little duller than the last.
void Mix::room(double level, double seconds) {
  constexpr std::array<size_t, 8> lengths{1031, 1327, 1523, 1871, 2053, 2311, 2539, 2803};
  std::array<std::vector<float>, 8> echoes;
  std::array<float, 8> dull{}, keep{};
  for (size_t e = 0; e < 8; ++e) {
    echoes[e].resize(lengths[e]);
    keep[e] = float(std::pow(0.001, double(lengths[e]) / sampleRate / seconds));
  }
  // A loop is entered with the room still full of its end.
  size_t length = left.samples.size(), before = loop ? size_t(seconds * sampleRate) : 0;
  Wave dryLeft = left, dryRight = right;
  for (size_t i = 0; i < before + length; ++i) {
    size_t at = (i + length - before % length) % length;
    std::array<float, 8> heard;
    float sum = 0;
    for (size_t e = 0; e < 8; ++e) {
      heard[e] = dull[e] += 0.55f * (echoes[e][i % lengths[e]] - dull[e]);
      sum += heard[e];
    }
    for (size_t e = 0; e < 8; ++e)
      echoes[e][i % lengths[e]] = keep[e] * (heard[e] - sum / 4) + (e % 2 ? dryRight : dryLeft).samples[at];
    if (i < before) continue;
    left.samples[at] += float(level) * (heard[0] - heard[2] + heard[4] - heard[6]);
    right.samples[at] += float(level) * (heard[1] - heard[3] + heard[5] - heard[7]);
  }
}

double Mix::loudness() const {
  // The ear hears high tones better than low ones, and a phone hardly plays the lowest.
  size_t length = left.samples.size(), window = size_t(0.1 * sampleRate);
  std::vector<double> power(std::max(length, window));
  for (const Wave* side : {&left, &right}) {
    Wave heard = side->high(150);
    heard.add(side->high(1500), 0, 0.6);
    for (size_t i = 0; i < length; ++i) power[i] += heard.samples[i] * heard.samples[i];
  }
  // By tenths of a second, which overlap; a shorter sound counts by what it adds up to in one.
  std::vector<double> parts;
  for (size_t from = 0; from + window <= power.size(); from += window / 4)
    parts.push_back(std::accumulate(&power[from], &power[from] + window, 1e-12) / double(window));
  double level = *std::max_element(parts.begin(), parts.end());
  if (loop) {  // the average, without the pauses
    std::erase_if(parts, [=](double part) { return part < level / 100; });
    level = std::accumulate(parts.begin(), parts.end(), 0.) / double(parts.size());
  }
  return 10 * std::log10(level);
}

void Mix::finish(double decibels) {
  for (Wave* side : {&left, &right})
    *side = settled(*side, loop, [](const Wave& w) { return w.high(55).low(11000); });
  if (!loop) {
    double fade = std::min(0.2, seconds() * 0.35);
    Curve end{{0, 1}, {seconds() - fade, 1}, {seconds() - fade / 3, 0.3}, {seconds(), 0}};
    left = left.shape(end);
    right = right.shape(end);
  }
  float factor = float(std::pow(10, (decibels - loudness()) / 20));
  for (Wave* side : {&left, &right})
    for (float& s : side->samples) s = soften(s * factor);
}

}  // namespace game
