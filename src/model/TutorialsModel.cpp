#include "model/TutorialsModel.h"

#include <algorithm>

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "core/events/ScreenEvent.h"
#include "core/managers/LayoutManager.h"
#include "core/managers/PopUpManager.h"
#include "core/managers/ScreensManager.h"
#include "core/utils/ArrayUtil.h"
#include "events/GameEvent.h"
#include "events/UserEvent.h"
#include "model/GameModel.h"
#include "model/UserModel.h"
#include "platform/Machine.h"

using namespace platform;
using core::ArrayUtil;
using core::PopUpManager;

namespace game {
namespace {

constexpr double RESIZE_DELAY = 0.1;

// Lessons that may come on other screens than a level's.
constexpr std::string_view OUTSIDE_LEVELS[] = {
    "showMap_1",          "showMap_2",       "showMap_3",       "showMap_q1",
    "questsPanel_1",      "showQuest_1",     "level1_complete", "level2_complete",
    "level11_complete",   "egl_button_show", "level14_2_play",  "level14_1_extraMoves",
    "level20_1_stripped", "level20_2_play",  "level43_1_xblow", "level43_2_play"};

// The list under `many`, else a list with what stands under `one`.
Value listOf(const Value& row, const char* many, const char* one) {
  if (row[many].isList()) return Value::list({row[many].items().begin(), row[many].items().end()});
  return row.has(one) ? Value::list({row[one]}) : Value();
}

TutorialVO readTutorial(const Value& row) {
  TutorialVO tutorial;
  Fields::fill(tutorial, row);
  tutorial.text = "tutorial_" + tutorial.id;
  tutorial.trigger = row["trigger"][0].text();
  tutorial.triggerValue = row["trigger"][1];
  tutorial.bubbles = listOf(row, "bubbles", "bubble");
  tutorial.touchBubbles = listOf(row, "touchBubbles", "touchBubble");
  if (tutorial.touchBubbles.isNone()) tutorial.touchBubbles = listOf(row, "bubbles", "bubble");
  if (row["animation"].isText()) tutorial.animation = core::LayoutManager::ask(row["animation"].text());
  return tutorial;
}

// A number and a text are equal when the text says that number.
bool isSame(const Value& a, const Value& b) {
  if (a.isNone() || b.isNone()) return a.isNone() && b.isNone();
  if (a.isNumber() && b.isText()) return a.number() == strictNumber(b.text());
  if (a.isText() && b.isNumber()) return isSame(b, a);
  return a == b;
}

bool waitsFor(const TutorialVO& tutorial, std::string_view trigger, const Value& value) {
  return tutorial.trigger == trigger && isSame(tutorial.triggerValue, value);
}

bool isPermitted(const TutorialVO& tutorial) {
  if (tutorial.id == "level9_0_fullScreen" && (Context::fullscreen() || Context::isMobile())) return false;
  // Below a panel nobody can do what it asks. The board will rest again.
  if (tutorial.trigger == TutorialEvent::TUTORIAL_TRIGGER_STABLE_BOARD &&
      tutorial.type != TutorialVO::SIMPLE_CLICK_TUTORIAL && Context::popUpManager().panelsNo() > 0)
    return false;
  return Context::screensManager().currentScreenName() == GameApp::GAME_SCREEN ||
         std::ranges::find(OUTSIDE_LEVELS, tutorial.id) != std::end(OUTSIDE_LEVELS);
}

}  // namespace

void TutorialsModel::loadTutorials(const Value& data) {
  if (!TUTORIALS_ENABLED) return;
  Dispatcher& root = *Context::dispatcher();
  root.on<&TutorialsModel::onTrigger>(TutorialEvent::TRIGGER_TUTORIAL, *this);
  root.on<&TutorialsModel::hideTutorial>(TutorialEvent::CLOSE_TUTORIAL, *this);
  // A lesson ends with the screen that it points at.
  root.on<&TutorialsModel::end>(core::ScreenEvent::CHANGE_SCREEN, *this);
  root.on<&TutorialsModel::onStartGame>(GameEvent::START_GAME, *this);
  root.on<&TutorialsModel::onHelper>(HelperEvent::ACTIVATE_HELPER, *this);
  root.on<&TutorialsModel::onMove>(GameEvent::MOVES_LEFT_CHANGE, *this);
  root.on<&TutorialsModel::onPanelGone>(core::PanelEvent::ON_REMOVE, *this);
  root.on<&TutorialsModel::onLogout>(UserEvent::USER_LOGOUT, *this);
  if (Context::isMobile()) root.on<&TutorialsModel::onResize>(core::ScreenEvent::RESIZE, *this);
  _tutorials.clear();
  for (const Value& row : data.items()) _tutorials.push_back(std::make_shared<TutorialVO>(readTutorial(row)));
}

void TutorialsModel::onStartGame() {
  end();
  _taken.clear();
}

// Another player may sign in, who knows no lesson yet. A guest is still there: only his login has failed.
void TutorialsModel::onLogout() {
  if (Context::isRegisteredGuest()) return;
  for (const TutorialPtr& tutorial : _tutorials) tutorial->viewed = false;
}

void TutorialsModel::onHelper(const HelperEvent& event) { _taken.insert(event.helper); }

void TutorialsModel::onTrigger(const TutorialEvent& event) {
  auto next = std::ranges::find_if(_tutorials, [&](const TutorialPtr& tutorial) {
    return !tutorial->viewed && waitsFor(*tutorial, event.trigger, event.triggerValue) &&
           (tutorial->helper.empty() || hasTaken(tutorial->helper)) && isPermitted(*tutorial) &&
           isThere(*tutorial);
  });
  if (next != _tutorials.end()) showTutorial(TutorialPtr(*next));
}

// After a move of the player's own the swap that the level's next lesson shows may bring no line any more.
void TutorialsModel::onMove(const GameEvent& event) {
  if (_currentTutorial || event.movesLeftIncrease) return;
  for (const TutorialPtr& later : _tutorials)
    if (later->arrow["swipe"] &&
        waitsFor(*later, TutorialEvent::TUTORIAL_TRIGGER_STABLE_BOARD, Context::userModel().currentLevel))
      later->viewed = true;
}

// The lesson's panel closes it by its id; the game closes any lesson when the player does something. A lesson
// that waits for a touch keeps the player from the game: then the game's event comes from pieces that still
// fall.
void TutorialsModel::hideTutorial(const TutorialEvent& event) {
  if (!_currentTutorial) return;
  bool byGame = event.tutorialId.empty();
  if (byGame ? _currentTutorial->type == TutorialVO::SIMPLE_CLICK_TUTORIAL
             : event.tutorialId != _currentTutorial->id)
    return;
  if (--_currentTutorial->closeCounter >= 0) return;
  std::string id = _currentTutorial->id;
  end();
  Context::dispatcher()->send(
      TutorialEvent::TRIGGER_TUTORIAL,
      {.trigger = TutorialEvent::TUTORIAL_TRIGGER_TUTORIAL_CLOSED, .triggerValue = id});
}

void TutorialsModel::end() {
  if (!_currentTutorial) return;
  if (auto panel = std::exchange(_tutorialPanel, nullptr)) panel->close();
  Context::gameModel().resumeGame();
  onTutorialEnd(*_currentTutorial);
  _currentTutorial = nullptr;
}

// The lesson's panel was closed together with all others.
void TutorialsModel::onPanelGone(const core::PanelEvent& event) {
  if (event.panel == _tutorialPanel.get()) end();
}

// Shows the lesson again, with everything in its new place.
void TutorialsModel::onResize() {
  if (!_currentTutorial) return;
  if (auto panel = std::exchange(_tutorialPanel, nullptr)) Context::popUpManager().removePanel(*panel);
  auto again = [this, tutorial = _currentTutorial] {
    if (_currentTutorial != tutorial || _tutorialPanel) return;  // the lesson has ended, or is shown again
    _currentTutorial = nullptr;
    showTutorial(tutorial, false);
  };
  machine().clock.after(RESIZE_DELAY, {*this, again});
}

bool TutorialsModel::checkThatTutorialViewed(std::string_view trigger, const Value& triggerValue) const {
  return !TUTORIALS_ENABLED || std::ranges::any_of(_tutorials, [&](const TutorialPtr& tutorial) {
    return tutorial->viewed && waitsFor(*tutorial, trigger, triggerValue);
  });
}

bool TutorialsModel::isTutorialDisplayed(std::string_view id) const {
  return _currentTutorial && (id.empty() || id == _currentTutorial->id);
}

bool TutorialsModel::isBoosterTutorial(int levelNo) {
  return ArrayUtil::arrayContainsValue(BOOSTER_TUTORIALS, levelNo);
}

bool TutorialsModel::teaches(int levelNo) {
  return !ArrayUtil::arrayContainsValue(TUTORIAL_LEVELS_RESTRICTED, levelNo) ||
         Context::userModel().getLevelStars(levelNo) == 0;
}

void TutorialsModel::tell(const char* trigger, int levelNo) {
  if (teaches(levelNo))
    Context::dispatcher()->send(TutorialEvent::TRIGGER_TUTORIAL,
                                {.trigger = trigger, .triggerValue = levelNo});
}

}  // namespace game
