#include "view/screens/MapScreen.h"

#include "controller/Context.h"
#include "controller/EventsMap.h"
#include "controller/GameApp.h"
#include "controller/SetupMap.h"
#include "controller/SoundsMap.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "core/managers/PopUpManager.h"
#include "core/ui/Button.h"
#include "events/GameEvent.h"
#include "events/MapEvent.h"
#include "events/OpenAlertEvent.h"
#include "events/OpenPanelEvent.h"
#include "events/Openings.h"
#include "model/LevelsModel.h"
#include "model/LivesModel.h"
#include "model/UserModel.h"
#include "platform/device/Window.h"
#include "view/alerts/OutOfMovesAlert.h"

using namespace core;
using namespace platform;

namespace game {

void MapScreen::made() {
  Screen::made();
  GameApp& root = Context::root();
  root.on<&MapScreen::onClearPendingEvents>(MapEvent::CLEAR_PENDING_EVENTS, *this);
  root.on<&MapScreen::stopDelivery>(GameEvent::PREPARE_TO_START_GAME, *this);
  root.on<&MapScreen::onResize>(ScreenEvent::RESIZE, *this);
}

void MapScreen::show(const Value& initObj) {
  Screen::show(initObj);
  AssetsManager& assets = Context::assetsManager();
  if (!created && !assets.hasTexture("back1")) {
    assets.enqueueTexture(SetupMap::getGameBackground(1));
    return assets.loadQueue({*this, [this](double ratio) {
                               if (ratio == 1) open();
                             }});
  }
  open();
}

void MapScreen::open() {
  if (SetupMap::IS_DYNAMIC_FPS) machine().window->frameRate = SetupMap::FPS / 2;
  if (!created) createChildren();
  _playButton->visible(false);  // until all has been told
  Context::root().hideLoading();
  Context::userModel().currentQuest = nullptr;
  Context::soundsMap().updateMusic();
  _pending = initObj["pendingEvents"].object<PendingEvents>();
  machine().clock.cancel(_delivery);
  _delivery = machine().clock.every(0.5, {*this, [this] { executePendingEvents(); }});
  _playButton->label(Context::langManager().getLang("panel_levelStart_level", nextLevel()));
  if (!_pending) executePendingEvents();
}

void MapScreen::createChildren() {
  _background = add(make<Image>(Context::assetsManager().getTexture("back1")));
  _playButton = add(Button::createButton(Context::assetsManager().getTexture("panels/playOnButton"),
                                         {*this, [this] { openNextLevel(); }}, "",
                                         LayoutManager::askStyle("ServerErrorAlert.okButton.label")));
  _playButton->name = "nextLevelButton";
  created = true;
  onResize();
}

void MapScreen::onResize() {
  if (!created) return;
  AlignUtil::fit(AlignUtil::stageRect(), *_background, false, 1, true);
  AlignUtil::centerMiddle(AlignUtil::stageRect(), *_playButton);
}

// One at a time, each while nothing else is open; then on to the next level.
void MapScreen::executePendingEvents() {
  Context::popUpManager().removeAllPanelsByClass(PanelClass::of<OutOfMovesAlert>());
  while (Context::popUpManager().panelsNo() == 0 && !Context::eventsMap().panelIsComing()) {
    if (!_pending || _pending->events.empty()) {
      stopDelivery();
      return openNextLevel();
    }
    Later next = std::move(_pending->events.front());
    _pending->events.pop_front();
    next.sendTo(Context::root());
  }
}

// The last one again when all are done.
int MapScreen::nextLevel() {
  const auto& levels = Context::levelsModel().levels();
  int next = Context::userModel().nextNewLevel();
  return levels.empty() ? next : std::min(next, levels.rbegin()->first);
}

void MapScreen::openNextLevel() {
  _playButton->visible(true);
  if (Context::livesModel().fullLives() == 0) return Context::root().send(OpenAlertEvent::NO_LIVES_ALERT);
  Context::root().send(OpenPanelEvent::LEVEL_START_PANEL,
                       {.initObj = with(LevelStart{nextLevel()}), .centerOnScreen = !Context::isMobile()});
}

void MapScreen::hide() {
  stopDelivery();
  Screen::hide();
}

}  // namespace game
