#pragma once

#include <span>

#include "platform/display/Container.h"

namespace game {

// Many small clouds, scattered over an area. Where something is to be seen they can be blown away.
class Clouds : public platform::Container {
 public:
  inline static int CLOUDS_NO = 500;
  static constexpr double CLEARANCE_RADIUS = 50;

  explicit Clouds(std::optional<platform::Rect> area = {}) : _area(area) {}  // none: the stage
  // Clouds that touch a square round any of the points are gone for good. 0: the usual radius.
  void updateClouds(std::span<const platform::Point> points, double radius = 0);

 protected:
  void made() override;

 private:
  std::optional<platform::Rect> _area;
};

}  // namespace game
