#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Geometry.h"
#include "platform/base/Owner.h"

namespace game {

// Lessons: which one starts when, and what it lets the player do.
class TutorialsModel : public platform::Owner {
 public:
  using Value = platform::Value;
  // On these levels lessons come only before the first star.
  inline static std::vector<int> TUTORIAL_LEVELS_RESTRICTED;
  // On these the start panel forgets which boosters were chosen before, until its lesson has ended.
  inline static std::vector<int> BOOSTER_TUTORIALS = {12, 14, 20, 27, 33, 38};
  inline static bool TUTORIALS_ENABLED = false, TUTORIALS_DEBUG = false;

  void loadTutorials(const Value& data);
  // Whether this lesson, or any, is shown; and whether it lets the player touch this point of the stage.
  bool isTutorialDisplayed(std::string_view = {}) const { return false; }
  bool isLocationPermitted(double, double) const { return false; }
  // What lessons point at, by its name.
  void registerOrigin(const std::string& name, const platform::Rect& area);
  void unregisterOrigin(const std::string& name);
  static bool isBoosterTutorial(int levelNo);
  static bool teaches(int levelNo);  // whether triggers of that level are to be sent

 private:
  Value _tutorials;
  std::map<std::string, platform::Rect> _origins;
};

}  // namespace game
