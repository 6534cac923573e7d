/*
 * Collects the spots that a hint about a booster has to point out, the board's rows and the
 * booster's button, and asks for an overlay with them. Events of the dispatcher start and end the
 * hint. _panel is the state that the methods share: hide and boardMoved empty it before they act
 * and do nothing when it is null.
 */
#include "view/game/HelperHint.h"

#include "controller/Context.h"
#include "core/managers/LayoutManager.h"
#include "core/managers/PopUpManager.h"
#include "core/utils/AlignUtil.h"
#include "core/utils/ObjectUtil.h"
#include "model/HelpersModel.h"
#include "platform/Machine.h"
#include "view/game/systems/BoardUtils.h"

using namespace platform;
using core::LayoutManager;

namespace game {
namespace {

// A helper that isn't listed here gets no hint, as show leaves when it finds no entry.
constexpr std::pair<std::string_view, const char*> BUBBLES[] = {{"smash", "TutorialObjects.hammerBubble"},
                                                                {"switch", "TutorialObjects.switchBubble"},
                                                                {"dragon", "TutorialObjects.dragonBubble"}};

// The booster's button, which keeps to the right edge of an upright stage.
Value buttonBubble(const char* path) {
  // A copy, because x is changed below and the layout's own object has to keep its value.
  Value bubble = core::ObjectUtil::cloneObject(LayoutManager::ask(path));
  // Keeps the distance to the right edge: with a layout 640 wide, an x of 600 and a stage 700
  // wide, x becomes 700 - 40 = 660.
  if (!Context::isLandscape())
    bubble.set("x", core::AlignUtil::STAGE_WIDTH -
                        (LayoutManager::getDefaultLayoutSize(false).x - bubble["x"].number(0)));
  return bubble;
}

// The overlay of the lessons, which darkens the screen, isn't there yet: nothing opens.
std::shared_ptr<core::Panel> openOverlay(const core::PanelOptions&) { return nullptr; }

}  // namespace

void HelperHint::made() {
  Owner::made();
  Context::dispatcher()->on<&HelperHint::onActivateHelper>(HelperEvent::ACTIVATE_HELPER, *this);
  Context::dispatcher()->on<&HelperHint::hide>(HelperEvent::HELPER_USED, *this);
}

void HelperHint::onDispose() {
  hide();
  Owner::onDispose();
}

void HelperHint::show(const std::string& helper) {
  auto booster = Context::helpersModel().getHelper(helper);
  // The rows are asked from the board's utilities, so there must be an instance. A booster with a
  // cost of 0 gets no hint.
  if (!BoardUtils::instance || !booster || booster->type != HelperVO::IN_GAME || booster->cost == 0) return;
  auto button = std::ranges::find(BUBBLES, helper, &std::pair<std::string_view, const char*>::first);
  if (button == std::end(BUBBLES)) return;

  Value bubbles = Value::list();
  for (const Rect& row : BoardUtils::instance->getBoardBubble()) bubbles.push(give(row));
  bubbles.push(buttonBubble(button->second));
  _panel = openOverlay({.transition = {core::PopUpManager::PANEL_FADE},
                        .initObj = Value::map({{"helper", helper},
                                               {"type", "forcedClick"},
                                               {"bubbles", bubbles},
                                               {"touchBubbles", bubbles},
                                               {"boardBubble", true}}),
                        .centerOnScreen = false,
                        .lockBackground = false});
}

void HelperHint::hide() {
  // _panel is emptied first, so a hide that comes in while the panel closes finds nothing to close
  // again.
  if (auto panel = std::exchange(_panel, nullptr)) panel->close();
}

void HelperHint::boardMoved() {
  auto panel = std::exchange(_panel, nullptr);
  if (!panel || panel->disposed()) return;
  // The name is copied out before the panel is removed, and the timer carries its own copy.
  std::string helper = panel->initObj["helper"].text();
  // show asks for the rows again, so the new hint fits the board's new place.
  machine().tweens.after(0.1, {*this, [this, helper] { show(helper); }});
  Context::popUpManager().removePanel(*panel);
}

}  // namespace game
