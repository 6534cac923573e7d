#include "model/TutorialsModel.h"

#include <algorithm>

#include "controller/Context.h"
#include "model/UserModel.h"

namespace game {

void TutorialsModel::loadTutorials(const Value& data) {
  if (TUTORIALS_ENABLED) _tutorials = data;
}

void TutorialsModel::registerOrigin(const std::string& name, const platform::Rect& area) {
  _origins[name] = area;
}
void TutorialsModel::unregisterOrigin(const std::string& name) { _origins.erase(name); }

bool TutorialsModel::teaches(int levelNo) {
  return std::ranges::find(TUTORIAL_LEVELS_RESTRICTED, levelNo) == TUTORIAL_LEVELS_RESTRICTED.end() ||
         Context::userModel().getLevelStars(levelNo) == 0;
}

}  // namespace game
