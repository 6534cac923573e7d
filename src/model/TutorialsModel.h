#pragma once

#include <string>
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
  inline static bool TUTORIALS_ENABLED = false, TUTORIALS_DEBUG = false;

  void loadTutorials(const Value& data);
  bool isTutorialDisplayed() const { return false; }
  bool isLocationPermitted(double, double) const { return true; }
  void registerOrigin(const std::string& name, const platform::Rect& area);
  void unregisterOrigin(const std::string& name);
  static bool teaches(int levelNo);  // whether triggers of that level are to be sent
};

}  // namespace game
