#include "view/boosters/HelperHint.h"

#include "controller/Context.h"
#include "core/managers/PopUpManager.h"
#include "events/GameEvent.h"
#include "events/Openings.h"
#include "model/HelpersModel.h"
#include "model/TutorialsModel.h"
#include "platform/Machine.h"
#include "view/game/systems/BoardUtils.h"
#include "view/game/systems/InputSystem.h"
#include "view/lessons/TutorialPanel.h"

using namespace platform;

namespace game {

void HelperHint::made() {
  Owner::made();
  Context::dispatcher()->on<&HelperHint::onActivateHelper>(HelperEvent::ACTIVATE_HELPER, *this);
  Context::dispatcher()->on<&HelperHint::onHelperUsed>(HelperEvent::HELPER_USED, *this);
  Context::dispatcher()->on<&HelperHint::onLesson>(TutorialEvent::TRIGGER_TUTORIAL, *this);
  for (const auto& levelEnds : {GameEvent::SHOW_TASKS, GameEvent::END_GAME})
    Context::dispatcher()->on<&HelperHint::hide>(levelEnds, *this);
}

void HelperHint::onDispose() {
  hide();
  Owner::onDispose();
}

void HelperHint::show(const std::string& helper) {
  auto booster = Context::helpersModel().getHelper(helper);
  if (!BoardUtils::instance || !booster || booster->type != HelperVO::IN_GAME || booster->cost == 0) return;
  if (!InputSystem::needsTarget(helper) || helper == HelpersModel::WAND) return;  // which has no such dark
  hide();  // there is one dark at a time

  Value bubbles = Value::list();
  for (const Rect& slot : BoardUtils::instance->getBoardBubble()) bubbles.push(give(slot));
  bubbles.push((helper == HelpersModel::SMASH ? "hammer" : helper) + "Bubble");  // round its button
  TutorialVO overlay{.type = std::string(TutorialVO::FORCED_CLICK_TUTORIAL),
                     .bubbles = bubbles,
                     .touchBubbles = bubbles,
                     .boardBubble = true};
  _helper = helper;
  _panel = Context::popUpManager().createPanel<TutorialPanel>({.initObj = with(overlay)});
}

// The next booster may be armed by then.
void HelperHint::onHelperUsed() {
  if (!InputSystem::instance || InputSystem::instance->armed().empty()) hide();
}

// Who has skipped the lesson about the target still has the booster in his hand.
void HelperHint::onLesson(const TutorialEvent& event) {
  bool isOver = event.trigger == TutorialEvent::TUTORIAL_TRIGGER_TUTORIAL_CLOSED &&
                !Context::tutorialsModel().isTutorialDisplayed();  // the next one
  if (isOver && InputSystem::instance) show(InputSystem::instance->armed());
}

void HelperHint::hide() {
  if (auto panel = std::exchange(_panel, nullptr)) panel->close();
}

void HelperHint::boardMoved() {
  auto panel = std::exchange(_panel, nullptr);
  if (!panel || panel->disposed()) return;
  auto showAgain = [this] {
    if (InputSystem::instance && InputSystem::instance->armed() == _helper) show(_helper);
  };
  machine().tweens.after(0.1, {*this, showAgain});
  Context::popUpManager().removePanel(*panel);
}

}  // namespace game
