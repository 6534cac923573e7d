#include "controller/Context.h"
#include "controller/GameApp.h"
#include "core/utils/DisplayUtil.h"
#include "core/utils/ObjectUtil.h"
#include "events/OpenAlertEvent.h"
#include "events/Openings.h"
#include "events/TutorialEvent.h"
#include "model/GameModel.h"
#include "model/TournamentLevel.h"
#include "model/TournamentSystem.h"
#include "model/TutorialsModel.h"
#include "platform/display/Box.h"
#include "view/level/GameScreen.h"
#include "view/parts/Parts.h"

using namespace core;
using namespace platform;

namespace game {

// Whether the level is known; else the screen shows itself again when it is.
bool GameScreen::settleDuel() {
  Context::tourneySystem().beginTournamentGame();
  if (initObj["level"].whole() != 0) return true;
  Context::root().showLoading();
  _duelLevel = make<TournamentLevel>(Call<int>{*this, [this](int level) { onDuelLevel(level); }});
  _duelLevel->find(initObj);
  return false;
}

void GameScreen::onDuelLevel(int level) {
  if (level == 0) {
    goBack();
    return Context::dispatcher()->send(OpenAlertEvent::SERVER_ERROR_ALERT,
                                       {.initObj = with(ServerError{"alert_serverError_assets"})});
  }
  TournamentSystem& tournament = Context::tourneySystem();
  if (tournament.userNeverWon()) tournament.forcedRecord = 0;  // it was for this round only
  Value settled = ObjectUtil::cloneObject(initObj);
  settled.set("level", level);
  show(settled);
}

// In a first duel the opponent waits until its lessons are over.
void GameScreen::beginDuel() {
  TournamentSystem& tournament = Context::tourneySystem();
  Dispatcher& root = *Context::dispatcher();
  if (tournament.userNeverWon() && !tournament.firstGameEnd)
    root.send(TutorialEvent::TRIGGER_TUTORIAL,
              {.trigger = TutorialEvent::TUTORIAL_TRIGGER_GAME_STARTED, .triggerValue = "t1"});
  if (!Context::tutorialsModel().isTutorialDisplayed()) return tournament.beginSession();
  root.on<&GameScreen::onLessonOver>(TutorialEvent::TRIGGER_TUTORIAL, *this);
}

void GameScreen::onLessonOver(const TutorialEvent& event) {
  if (event.trigger != TutorialEvent::TUTORIAL_TRIGGER_TUTORIAL_CLOSED ||
      Context::tutorialsModel().isTutorialDisplayed())
    return;
  Context::dispatcher()->off<&GameScreen::onLessonOver>(TutorialEvent::TRIGGER_TUTORIAL, *this);
  Context::tourneySystem().beginSession();
}

// For quality assurance: a red square wins at once.
void GameScreen::addWinButton() {
  auto square = add(make<Box>(50, 50, 0xff0000));
  square->x = square->y = 9;
  DisplayUtil::addTouchAction(*square, {.onPress = {*this, [] { Context::gameModel().debugWin(); }}});
  _bars.push_back(square);
}

void GameScreen::addRecordText() {
  const TournamentSystem& tournament = Context::tourneySystem();
  if (!tournament.playingNowTGame || !tournament.bot().isReady()) return;
  auto text =
      Parts(*this, "GameScreen").text("txtLevelNum", "REC#" + std::to_string(tournament.bot().recordId()));
  text->name = "txtRecord";  // right above the level's
  _bars.push_back(text);
}

}  // namespace game
