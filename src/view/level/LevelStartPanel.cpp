#include "view/level/LevelStartPanel.h"

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "controller/SetupMap.h"
#include "core/events/PanelEvent.h"
#include "core/events/ScreenEvent.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "events/GameEvent.h"
#include "events/OpenAlertEvent.h"
#include "events/Openings.h"
#include "events/TutorialEvent.h"
#include "model/GameModel.h"
#include "model/HelpersModel.h"
#include "model/LevelsModel.h"
#include "model/TutorialsModel.h"
#include "model/UserModel.h"
#include "view/boosters/BoostersSelector.h"
#include "view/level/GoalItem.h"
#include "view/parts/Parts.h"

using namespace platform;
using core::LayoutManager;

namespace game {

void LevelStartPanel::prepareData() { levelNo = argsOf<LevelStart>(initObj).levelNum; }

void LevelStartPanel::createChildren() {
  prepareData();
  Context::helpersModel().restoreAllCosts();
  const core::LangManager& lang = Context::langManager();
  addFrame(lang.getLang("panel_levelStart_level", argsOf<LevelStart>(initObj).shownNum()),
           "panels/levelStartPicture", {*this, [this] { close(); }});
  showOwnPicture();
  stars = addStars("emptyStar");
  for (int i = 0; i < Context::userModel().getLevelStars(levelNo) && i < stars->count(); ++i)
    std::static_pointer_cast<Image>(stars->child(i))->region(Context::assetsManager().getTexture("fullStar"));
  playButton = addMainButton("playButton", "button_play", {*this, [this] { onPlay(); }});
  bool hasBoss = Context::levelsModel().getMode(levelNo) == GameModel::BOSS_MODE;
  parts().text("txtGoals", lang.getLang(hasBoss ? "goal_boss" : "panel_levelStart_collect"));
  parts().picture("goalSupport", "panels/goalsbg");
  panelHolder->add(createGoals());
  parts().text("txtBoosters", lang.getLang("panel_levelStart_boosters"));
  _boosters = panelHolder->add(make<BoostersSelector>(levelNo));
  LayoutManager::position(*_boosters, "LevelStartPanel.boosters");
  addHighScores();
  fitToStage();
  Context::tutorialsModel().registerOrigin("levelStartPanel", *panelHolder);
  on<&LevelStartPanel::onTransitionComplete>(core::PanelEvent::ON_OPEN_TRANSITION_COMPLETE, *this);
  LevelPanel::createChildren();
}

// Each region of the map has its picture, so have bosses and quests; until it has come, a common one shows.
void LevelStartPanel::showOwnPicture() {
  auto level = Context::levelsModel().getLevel(levelNo);
  if (!level) return;
  std::string name = level->mode == GameModel::BOSS_MODE ? "boss"
                     : !level->quid.empty()              ? level->quid
                                                         : std::to_string(level->mapSlice / 10 % 8 + 1);
  Parts::photo(picture, SetupMap::getLevelPicture(name));
}

std::shared_ptr<Container> LevelStartPanel::createGoals() const {
  Rect area = LayoutManager::askRectangle("LevelStartPanel.goals").value_or(Rect());
  double w = area.width;
  auto level = Context::levelsModel().getLevel(levelNo);
  if (!level) return make<Container>();
  auto goals = GoalItem::createRow(
      *level, {{{w / 2 - 28, 0}, {w / 3 - 30, w / 3}, {w / 4 - 50, w / 4 + 30}, {w / 5 - 50, w / 5 + 15}}});
  goals->x = area.x + 5, goals->y = area.y;
  return goals;
}

void LevelStartPanel::onTransitionComplete() {
  TutorialsModel::tell(TutorialEvent::TUTORIAL_TRIGGER_LEVEL_START_PANEL, levelNo);
}

void LevelStartPanel::onPlay() {
  Context::dispatcher()->send(TutorialEvent::CLOSE_TUTORIAL);
  UserModel& user = Context::userModel();
  if (user.coins() < 0)
    return Context::dispatcher()->send(OpenAlertEvent::NO_CURRENCY_ALERT,
                                       {.initObj = UserModel::COINS_CURRENCY});
  int failed = user.user() ? UserVO::at(user.user()->levelFails, levelNo - 1) : 0;
  Context::gameModel().currAttemptsNum = failed + 1;
  close({*this, [this] { changeScreen(); }});
}

void LevelStartPanel::changeScreen() {
  Value boosters = Value::list();
  for (const std::string& name : _boosters->selectedBoosters()) boosters.push(name);
  Context::dispatcher()->send(core::ScreenEvent::CHANGE_SCREEN,
                              {.screenName = GameApp::GAME_SCREEN,
                               .initObj = Value::map({{"level", levelNo}, {"boosters", boosters}}),
                               .delay = 2});
  Context::dispatcher()->send(GameEvent::PREPARE_TO_START_GAME);
}

void LevelStartPanel::close(Call<> onClose) {
  if (playButton) playButton->isEnabled(false);
  if (closeButton) closeButton->isEnabled(false);
  onClose();
  LevelPanel::close();
}

}  // namespace game
