#include "view/level/LevelEndPanel.h"

#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "core/events/PanelEvent.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "core/managers/SoundsManager.h"
#include "events/Openings.h"
#include "model/GameModel.h"
#include "platform/Machine.h"
#include "util/PEUtil.h"
#include "util/Pivot.h"
#include "view/level/EndGoals.h"
#include "view/map/OpenLevel.h"

using namespace platform;
using core::LayoutManager;

namespace game {

void LevelEndPanel::createChildren() {
  core::LangManager& lang = Context::langManager();
  auto result = argsOf<LevelResult>(initObj);
  levelNo = result.levelNo;
  bool won = result.ending == GameModel::END_SUCCESS;
  addFrame(lang.getLang(won ? "panel_levelComplete_level" : "panel_levelFailed_level", levelNo),
           !won                ? "panels/levelFailedPicture"
           : result.stars == 3 ? "panels/levelCompletePicture3"
                               : "panels/levelCompletePicture",
           {*this, [this] { onContinue(); }});
  stars = addStars("emptyStar");
  starsFull = addStars("fullStar", result.stars);
  for (const auto& star : starsFull->children()) star->visible(false);
  txtScore = parts().text("txtScore", lang.getLang("panel_levelComplete_levelScore", result.score));
  auto goals = panelHolder->add(make<EndGoals>(levelNo, result.goals));
  LayoutManager::position(*goals, "LevelEndPanel.goals", {0, 107 - goals->height() / 2});
  if (won)
    continueButton = addMainButton("continueButton", "button_continue", {*this, [this] { onContinue(); }});
  else
    tryAgainButton = addMainButton("tryAgainButton", "button_tryAgain", {*this, [this] { onTryAgain(); }});
  addHighScores();
  fitToStage();
  on<&LevelEndPanel::showStars>(core::PanelEvent::ON_OPEN_TRANSITION_COMPLETE, *this);
  if (levelNo <= 2) Context::callsMap().funnel("endPanelOpen" + std::to_string(levelNo));
  LevelPanel::createChildren();
}

void LevelEndPanel::showStars() {
  double delay = 0.3;
  for (const auto& star : starsFull->children()) {
    machine().tweens.after(delay, {*star, [this, star = star.get()] { showStar(*star); }});
    delay += 0.3;
  }
}

void LevelEndPanel::showStar(Node& star) {
  double scaleX = star.scaleX, scaleY = star.scaleY;
  pivotToMiddle(star);
  star.scaleX = star.scaleY = 0;
  star.visible(true);
  auto grown = [this, &star] {
    Context::soundsManager().playSound("starAchieve");
    PEUtil::show(*panelHolder, SetupMap::starPex, Context::assetsManager().getTexture("pStar"), 2,
                 Point{starsFull->x, starsFull->y} + Point{star.x, star.y});
  };
  machine().tweens.to(star, 0.3, {{&star.scaleX, scaleX}, {&star.scaleY, scaleY}}, {.done = {*this, grown}});
}

void LevelEndPanel::onTryAgain() {
  close();
  openLevel({levelNo});
}

void LevelEndPanel::onContinue() {
  if (levelNo <= 30) Context::callsMap().funnel("closePanel" + std::to_string(levelNo));
  closeButton->isEnabled(false);
  close();
}

}  // namespace game
