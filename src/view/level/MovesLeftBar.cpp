#include "view/level/MovesLeftBar.h"

#include "controller/Context.h"
#include "core/events/ScreenEvent.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "core/utils/AlignUtil.h"
#include "core/utils/MathUtil.h"
#include "core/utils/ObjectUtil.h"
#include "events/GameEvent.h"
#include "model/GameModel.h"
#include "model/HelpersModel.h"
#include "model/TournamentSystem.h"
#include "model/vos/PlayerActionVO.h"
#include "platform/Machine.h"
#include "platform/base/Utf8.h"
#include "view/game/FxLayer.h"
#include "view/game/manager/BoardEffects.h"
#include "view/parts/Parts.h"

using namespace platform;
using core::LayoutManager;

namespace game {

void MovesLeftBar::made() {
  Container::made();
  name = "movesLeftBar";
  bool duel = Context::tourneySystem().playingNowTGame;
  _layout = duel ? "MovesLeftBarT" : "MovesLeftBar";
  if (!duel) _lblMovesLeft = add(make<TextField>(0, 0));
  _txtMovesLeft = add(make<TextField>(0, 0));
  touchable = false;
  applyStyles();
  core::LangManager& lang = Context::langManager();
  if (_lblMovesLeft) _lblMovesLeft->text(upperCase(lang.getLang("movesLeft_label"), lang.locale()));
  update();

  Dispatcher& root = *Context::dispatcher();
  if (Context::isMobile()) root.on<&MovesLeftBar::applyStyles>(core::ScreenEvent::RESIZE, *this);
  if (_isBot)
    return root.on(GameEvent::BOT_MAKE_ACTION, {*this, [this](const GameEvent& event) {
                                                  _txtMovesLeft->text(std::to_string(event.action->moves));
                                                }});
  root.on<&MovesLeftBar::update>(GameEvent::GAME_STARTED, *this);
  root.on<&MovesLeftBar::update>(GameEvent::MOVES_LEFT_CHANGE, *this);
  root.on<&MovesLeftBar::onHelper>(HelperEvent::ACTIVATE_HELPER, *this);
  root.on<&MovesLeftBar::playHitAnimation>(GameEvent::MOVES_TAKEN, *this);
  BoardEffects::movesText = _txtMovesLeft;
}

void MovesLeftBar::applyStyles() {
  if (_lblMovesLeft)
    core::TextStyle::applyStyle(*_lblMovesLeft, LayoutManager::askStyle(_layout + ".lblMovesLeft"));
  core::TextStyle::applyStyle(*_txtMovesLeft, LayoutManager::askStyle(_layout + ".txtMovesLeft"));
}

void MovesLeftBar::update() { _txtMovesLeft->text(std::to_string(Context::gameModel().movesLeft())); }

void MovesLeftBar::onHelper(const HelperEvent& event) {
  if (event.helper != HelpersModel::EXTRA_MOVES) return;
  auto helper = Context::helpersModel().getHelper(event.helper);
  showArriving(helper ? core::ObjectUtil::toInt(helper->params["extraMoves"]) : 0);
}

// New moves fly from the middle of the screen, where they were bought, once the offer has gone.
void MovesLeftBar::showArriving(int moves) {
  FxLayer& layer = FxLayer::get();
  auto text = Parts(layer, "GameScreen").text("txtAnnouncement", "+" + std::to_string(moves));
  core::AlignUtil::pivotCenter(*text, false);
  text->x = core::AlignUtil::screenCenter().x, text->y = core::AlignUtil::screenCenter().y;
  text->visible(false);
  auto land = [this, text] {
    text->dispose();
    machine().tweens.to(*this, 0.15, {{&scaleX, 1.25}, {&scaleY, 1.25}}, {.repeat = 1, .yoyo = true});
  };
  core::AlignUtil::flyPath(
      *text, layer.fromStage(BoardEffects::movesCounter()),
      {.scale = 0.5, .duration = 0.8, .delay = 0.5, .curvatureFactor = 0.2, .onComplete = {*this, land}});
}

void MovesLeftBar::playHitAnimation() {
  Tweens& tweens = machine().tweens;
  double x = LayoutManager::askStyle(_layout + ".txtMovesLeft").x;
  tweens.killAll(*_txtMovesLeft);
  _txtMovesLeft->x = x;
  tweens.to(*_txtMovesLeft, 0.12, {{&_txtMovesLeft->x, x + core::MathUtil::randomInt(-14, 14)}},
            {.repeat = 5, .yoyo = true});
}

}  // namespace game
