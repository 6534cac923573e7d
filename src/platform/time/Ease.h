#pragma once

#include <string_view>

namespace platform {

// From 0 to 1, for a time from 0 to 1.
using Ease = double (*)(double);

namespace ease {
double linear(double t);
double step(double t);  // stays at 0 until the end
double quadIn(double t);
double quadOut(double t);
double quadInOut(double t);
double cubicIn(double t);
double cubicOut(double t);
double cubicInOut(double t);
double sineIn(double t);
double sineOut(double t);
double sineInOut(double t);
double backIn(double t);
double backOut(double t);
double bounceIn(double t);
double bounceOut(double t);
double elasticOut(double t);
Ease named(std::string_view name);  // linear for an unknown name
}  // namespace ease

}  // namespace platform
