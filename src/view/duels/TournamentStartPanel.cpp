#include "view/duels/TournamentStartPanel.h"

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "controller/SetupMap.h"
#include "core/events/ScreenEvent.h"
#include "core/managers/LangManager.h"
#include "events/GameEvent.h"
#include "events/MapEvent.h"
#include "events/TutorialEvent.h"
#include "model/TournamentSystem.h"
#include "platform/Machine.h"
#include "platform/time/Sequence.h"
#include "util/Pivot.h"
#include "view/duels/TournamentTestBox.h"
#include "view/duels/TournamentTree.h"
#include "view/parts/Parts.h"

using namespace platform;

namespace game {
namespace {

constexpr double patience = 3;  // seconds after all are ready; then the round starts by itself
constexpr double mapStays = 2;  // behind the game screen

}  // namespace

void TournamentStartPanel::createChildren() {
  TournamentSystem& tourney = Context::tourneySystem();
  Parts parts(*this, "TournamentStartPanel");
  parts.headline(*parts.frame("support", "panels/panelBack2"),
                 Context::langManager().getLang("panel_tournamentHeader"));
  parts.picture("net", "tourney/net");
  parts.picture("cup", "tourney/goldCup");
  add(make<TournamentTree>());
  if (SetupMap::ALLOW_TQA) _testBox = add(make<TournamentTestBox>());
  _closeButton = parts.button("closeButton", "panels/closeButton", {*this, [this] { onClose(); }});
  _closeButton->visible(!tourney.userNeverPlayed());  // a player's first tournament can't be given up
  _playButton =
      parts.button("playButton", "panels/playOnButton", {*this, [this] { onPlay(); }}, "button_play");
  _playButton->visible(false);
  Dispatcher& root = *Context::dispatcher();
  root.on<&TournamentStartPanel::onReady>(GameEvent::ALL_TUSERS_READY, *this);
  root.on<&TournamentStartPanel::onUsersChange>(GameEvent::T_USERS_CHANGE, *this);
  onUsersChange();
  Panel::createChildren();
}

// Without other players the round never starts, so that there has to be a way out.
void TournamentStartPanel::onUsersChange() {
  const auto& brackets = Context::tourneySystem().brackets();
  if (!brackets || brackets->users() != TournamentBrackets::Users::missing) return;
  _closeButton->visible(true);
  Parts(*this, "TournamentStartPanel")
      .text("txtMissing", Context::langManager().getLang("alert_serverError_offline"));
}

void TournamentStartPanel::onReady() {
  _playButton->visible(true);
  _othersCannotWait = machine().clock.after(patience, {*this, [this] { onPlay(); }});
}

void TournamentStartPanel::onPlay() {
  Dispatcher& root = *Context::dispatcher();
  root.send(MapEvent::CLEAR_PENDING_EVENTS);
  machine().clock.cancel(_othersCannotWait);
  _playButton->isEnabled(false);
  _closeButton->isEnabled(false);
  countDown(3);
  root.send(GameEvent::PREPARE_TO_START_GAME);
}

void TournamentStartPanel::countDown(int digit) {
  if (digit < 0) return startGame();
  auto counter =
      Parts(*this, "TournamentStartPanel").picture("counter", "panels/counter" + std::to_string(digit));
  pivotToMiddle(*counter);
  counter->scaleX = counter->scaleY = counter->alpha = 0;
  auto show = std::make_shared<Sequence>(machine().tweens, *counter);
  auto step = [&](double time, double scale, double alpha) {
    show->then(*counter, time,
               {{&counter->scaleX, scale}, {&counter->scaleY, scale}, {&counter->alpha, alpha}});
  };
  step(0.2, 1, 1);
  step(0.3, 0.75, 1);
  step(0.3, 0, 0);
  show->call({*this, [this, digit, counter = counter.get()] {
                counter->dispose();
                countDown(digit - 1);
              }});
  show->play();
}

void TournamentStartPanel::startGame() {
  Value game = Value::map({{"activateTournament", true},
                           {"newTLevel", _testBox && _testBox->isNew()},
                           {"tRecord", _testBox ? _testBox->record() : 0},
                           {"tLevel", _testBox ? _testBox->level() : 0}});
  Dispatcher& root = *Context::dispatcher();
  root.send(TutorialEvent::CLOSE_TUTORIAL);
  close();
  root.send(core::ScreenEvent::CHANGE_SCREEN,
            {.screenName = GameApp::GAME_SCREEN, .initObj = game, .delay = mapStays});
  root.send(GameEvent::PREPARE_TO_START_GAME);
}

void TournamentStartPanel::onClose() {
  machine().clock.cancel(_othersCannotWait);
  _closeButton->isEnabled(false);
  close();
  Context::tourneySystem().leaveTournament();
}

}  // namespace game
