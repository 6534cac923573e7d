#include "view/level/CurrentLevelBar.h"

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "core/managers/PopUpManager.h"
#include "core/utils/AlignUtil.h"
#include "model/LevelsModel.h"
#include "model/UserModel.h"
#include "view/parts/Parts.h"

using namespace platform;
using core::LayoutManager;

namespace game {

void CurrentLevelBar::made() {
  Container::made();
  core::AssetsManager& assets = Context::assetsManager();
  core::LangManager& lang = Context::langManager();
  const LevelsModel& levels = Context::levelsModel();
  int level = Context::userModel().currentLevel;
  add(make<Image>(assets.getTexture("bars/currentLevelBar")));
  auto mode = add(make<Image>(assets.getTexture(levels.getModeTexture(level))));
  core::AlignUtil::fit(LayoutManager::askRectangle("CurrentLevelBar.gameMode").value_or(Rect()), *mode);
  Parts parts(*this, "CurrentLevelBar");
  parts.text("lblLevel", lang.getLang("currentLevel_label"));
  parts.text("txtLevel", std::to_string(level));
  Context::popUpManager().assignToolTip(
      lang.getLang("tooltip_levelMode", level, lang.getLang("goal_" + levels.getMode(level))), *this);
}

}  // namespace game
