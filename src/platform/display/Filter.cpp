/*
 * Each change is a matrix with a row for red, green and blue, each of three factors and a constant
 * to add; it is multiplied in front of `matrix`, so it works on the result of the earlier ones.
 */
#include "platform/display/Filter.h"

#include <cmath>
#include <numbers>

namespace platform {
namespace {
// Their sum is 1, which keeps greys unchanged in `saturation` and `hue`.
constexpr float red = 0.299f, green = 0.587f, blue = 0.114f;
}

void ColourFilter::brightness(double value) {
  float v = float(value);
  matrix = ColourMatrix{1, 0, 0, v, 0, 1, 0, v, 0, 0, 1, v} * matrix;
}

void ColourFilter::contrast(double value) {
  // The offset holds 0.5 in place: a value of 1 gives s = 2 and o = -0.5, so 0.75 becomes 1.
  float s = float(value) + 1, o = 0.5f * (1 - s);
  matrix = ColourMatrix{s, 0, 0, o, 0, s, 0, o, 0, 0, s, o} * matrix;
}

void ColourFilter::saturation(double value) {
  float s = float(value) + 1, i = 1 - s, r = i * red, g = i * green, b = i * blue;
  matrix = ColourMatrix{r + s, g, b, 0, r, g + s, b, 0, r, g, b + s, 0} * matrix;
}

void ColourFilter::hue(double value) {
  float c = float(std::cos(value * std::numbers::pi)), s = float(std::sin(value * std::numbers::pi));
  matrix = ColourMatrix{red + c * (1 - red) - s * red,    green - c * green - s * green,
                        blue - c * blue + s * (1 - blue), 0,
                        red - c * red + s * 0.143f,       green + c * (1 - green) + s * 0.14f,
                        blue - c * blue - s * 0.283f,     0,
                        red - c * red - s * (1 - red),    green - c * green + s * green,
                        blue + c * (1 - blue) + s * blue, 0} *
           matrix;
}

}  // namespace platform
