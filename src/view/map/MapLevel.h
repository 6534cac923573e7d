#pragma once

#include <optional>

#include "core/ui/Button.h"
#include "model/vos/LevelVO.h"
#include "view/map/LevelToolTip.h"

namespace game {

class MapFriend;

// One level on the world map: a stump until it is won, then a house with its stars. A press opens the level.
class MapLevel : public platform::Container {
 public:
  using Point = platform::Point;

  // `lights` lies below all levels, `marks` above them, with sparks and arrows.
  MapLevel(std::shared_ptr<LevelVO> level, platform::Container& lights, platform::Container& marks)
      : levelVO(std::move(level)), _lights(lights), _marks(marks) {}
  const std::shared_ptr<LevelVO> levelVO;
  inline static int MAX_LEVEL_FRIENDS = 1;  // whose photos stand there

  bool awaitsHouse = false;                  // its first win hasn't been celebrated: it is still a stump
  static int houseOf(const LevelVO& level);  // the number of its picture, once it is won

  void isActiveLevel(bool value);  // may be played
  void updateLevelStars();         // by what the player has won
  void updateMapFriends();

  void showMyself(std::optional<Point> from = {});  // the player's photo; `from`: a point of the stage
  void hideMyself();
  std::optional<Point> myselfGlobalPos() const;

  void showArrowHint();  // the level can still be won
  void showArrow();      // for a lesson

 protected:
  void made() override;

 private:
  void showButton();
  void showStars(int stars);
  void showLight();
  void hideLight();
  std::shared_ptr<platform::Image> addArrow(platform::Container& layer, double scale) const;
  void fanOut(const platform::TouchEvent& event);
  void open();

  platform::Container &_lights, &_marks;
  bool _active = true;
  std::shared_ptr<core::Button> _button;
  std::shared_ptr<platform::Container> _friends, _stars;  // behind the button, and before it
  bool _fannedOut = false;                                // the friends, under a finger
  std::shared_ptr<platform::Container> _light, _sparks;   // while it waits to be won
  std::shared_ptr<MapFriend> _myself;
  LevelTip _toolTip;
};

}  // namespace game
