#pragma once

#include <cstddef>
#include <initializer_list>
#include <utility>
#include <vector>

namespace game {

constexpr int sampleRate = 44100;
constexpr double pi = 3.14159265358979323846;

// A value that moves over time: one number, or points {second, value}. From one positive value to another
// it moves by even factors, as the ear hears pitch and loudness; to and from 0 in a straight line.
class Curve {
 public:
  struct Point {
    double second, value;
  };
  Curve(double value) : _points{{0, value}} {}
  Curve(std::initializer_list<Point> points) : _points(points) {}
  explicit Curve(std::vector<Point> points) : _points(std::move(points)) {}

  std::vector<float> over(size_t samples) const;

 private:
  std::vector<Point> _points;
};

// A piece of sound in one channel. Most operations give a new piece, so that a recipe reads as one line.
class Wave {
 public:
  Wave() = default;
  explicit Wave(double seconds) : samples(size_t(seconds * sampleRate + 0.5)) {}

  Wave gain(double factor) const;
  Wave shape(const Curve& loudness) const;
  Wave low(const Curve& hz, double resonance = 0.7) const;   // keeps what lies below
  Wave high(const Curve& hz, double resonance = 0.7) const;  // keeps what lies above
  Wave band(const Curve& hz, double resonance) const;  // keeps what lies around; full level at the centre
  Wave drive(double amount) const;                     // rounds the peaks off: warmer, denser
  Wave times(const Wave& other) const;

  Wave& add(const Wave& other, double second = 0,
            double factor = 1);  // into this one, which grows when it must

  double seconds() const { return double(samples.size()) / sampleRate; }

  std::vector<float> samples;

 private:
  enum class Pass { low, high, band };
  Wave filter(Pass pass, const Curve& hz, double resonance) const;
};

Wave sine(double seconds, const Curve& hz);
Wave saw(double seconds, const Curve& hz);      // all overtones: strings, buzzes, voices
Wave noise(double seconds, unsigned seed = 1);  // the same for the same seed
double chance(unsigned seed, unsigned index);   // 0 to 1, the same for the same two numbers

}  // namespace game
