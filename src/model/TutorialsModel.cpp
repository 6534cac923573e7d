#include "model/TutorialsModel.h"

#include "controller/Context.h"
#include "core/utils/ArrayUtil.h"
#include "model/UserModel.h"

using core::ArrayUtil;

namespace game {

void TutorialsModel::loadTutorials(const Value& data) {
  if (TUTORIALS_ENABLED) _tutorials = data;
}

void TutorialsModel::registerOrigin(const std::string& name, const platform::Rect& area) {
  _origins[name] = area;
}
void TutorialsModel::unregisterOrigin(const std::string& name) { _origins.erase(name); }

bool TutorialsModel::isBoosterTutorial(int levelNo) {
  return ArrayUtil::arrayContainsValue(BOOSTER_TUTORIALS, levelNo);
}

bool TutorialsModel::teaches(int levelNo) {
  return !ArrayUtil::arrayContainsValue(TUTORIAL_LEVELS_RESTRICTED, levelNo) ||
         Context::userModel().getLevelStars(levelNo) == 0;
}

}  // namespace game
