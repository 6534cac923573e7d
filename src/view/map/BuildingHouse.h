#pragma once

#include "platform/animation/Armature.h"
#include "platform/display/Image.h"
#include "platform/time/Sequence.h"

namespace game {

// A won level's stump becomes a house. It stands where the level stands, and tells the map when it's done.
class BuildingHouse : public platform::Container {
 public:
  BuildingHouse(int level, int house) : level(level), _house(house) {}
  const int level;

  void playAnimation();

 protected:
  void made() override;

 private:
  std::shared_ptr<platform::Image> addPicture(int number);
  void onBuilt();

  int _house;
  std::shared_ptr<platform::Image> _before, _after;
  std::shared_ptr<platform::Armature> _tools;
  std::shared_ptr<platform::Sequence> _growth;
};

}  // namespace game
