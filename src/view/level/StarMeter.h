#pragma once

#include <array>
#include <memory>

#include "platform/display/Container.h"
#include "platform/display/Image.h"

namespace game {

class StarMeterToolTip;

// How far the score has come towards the level's three stars. The first two stand at fixed places of the
// meter, wherever the level's limits lie.
class StarMeter : public platform::Container {
 public:
  int currentStars() const { return _currentStars; }

 protected:
  StarMeter(double firstMark, double secondMark) : _marks{0, firstMark, secondMark, 1} {}
  void made() override;

  virtual void createMeter() = 0;       // lies below the stars
  virtual void fill(double share) = 0;  // 0 to 1
  void showTip(platform::Point at);
  void hideTip();

  struct Star {
    std::shared_ptr<platform::Image> holder, bright;
  };
  std::array<Star, 3> stars;

 private:
  void onScoreUpdate();
  double shareOf(double score) const;
  void light(Star& star);

  std::array<double, 4> _marks;
  int _level = 0, _currentStars = 0;
  std::shared_ptr<StarMeterToolTip> _toolTip;
};

}  // namespace game
