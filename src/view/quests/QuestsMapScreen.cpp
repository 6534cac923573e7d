#include "view/quests/QuestsMapScreen.h"

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "controller/PendingDelivery.h"
#include "controller/SetupMap.h"
#include "controller/SoundsMap.h"
#include "core/managers/AnimationsManager.h"
#include "core/managers/LayoutManager.h"
#include "core/managers/ScreensManager.h"
#include "core/utils/AlignUtil.h"
#include "events/MapEvent.h"
#include "events/UserEvent.h"
#include "model/UserModel.h"
#include "platform/Machine.h"
#include "platform/device/Window.h"
#include "util/TallStage.h"
#include "view/app/SettingsPanel2.h"
#include "view/parts/CoinsBar.h"
#include "view/parts/LivesBar.h"
#include "view/parts/Parts.h"
#include "view/quests/QuestMap.h"

using namespace core;
using namespace platform;

namespace game {
namespace {

constexpr double FIRST_AFTER = 0.5, DELIVERY_STEP = 0.1, LEAVE_AFTER = 1;  // seconds

// Pictures of the ground, the levels and the animal.
SetupMap::Atlases atlasesOf(const QuestVO& quest) {
  SetupMap::Atlases atlases = SetupMap::questAtlases(), slices = SetupMap::qmapSlices();
  for (int slice : quest.slices)
    if (slice > 0 && size_t(slice) < slices.size()) atlases.push_back(slices[size_t(slice)]);
  return atlases;
}

}  // namespace

void QuestsMapScreen::made() {
  Screen::made();
  _delivery = make<PendingDelivery>(*this);
  GameApp& root = Context::root();
  root.on<&QuestsMapScreen::onResize>(ScreenEvent::RESIZE, *this);
  root.on<&QuestsMapScreen::onUserLoaded>(UserEvent::USER_LOADED, *this);
  root.on<&QuestsMapScreen::onLocaleChange>(UserEvent::LOCALE_CHANGE, *this);
  root.on<&QuestsMapScreen::onAnimalBeginToEscape>(MapEvent::ANIMAL_BEGIN_TO_ESCAPE, *this);
  root.on<&QuestsMapScreen::onAnimalEscaped>(MapEvent::ANIMAL_ESCAPED, *this);
}

void QuestsMapScreen::show(const Value& initObj) {
  Screen::show(initObj);
  if (SetupMap::IS_DYNAMIC_FPS) machine().window->frameRate = SetupMap::FPS / 2;
  UserModel& user = Context::userModel();
  auto quest = initObj["quest"].object<QuestVO>();
  if (!quest) quest = user.getQuestByLevelNo(initObj["level"].whole());
  if (!quest) return Context::root().send(ScreenEvent::CHANGE_SCREEN, {.screenName = GameApp::MAP_SCREEN});
  user.currentQuest = quest;
  Context::soundsMap().updateMusic();
  if (!_assets.ready(atlasesOf(*quest), {}, {*this, [this] { show(Value(this->initObj)); }},
                     {*this, [] { backToMap(); }}))
    return;
  SetupMap& setup = Context::setupMap();
  setup.onQuestAtlasesLoaded();
  Context::root().hideLoading();
  if (!created) createChildren(quest);
  if (auto pending = initObj["pendingEvents"].object<PendingEvents>()) _delivery->add(*pending);
  _map->update(_delivery->awaitsResult());
  onResize();
  _delivery->start(Context::isMobile() ? FIRST_AFTER : 0, DELIVERY_STEP);
}

Node* QuestsMapScreen::hitTest(Point local) {
  return _delivery->awaitsResult() ? nullptr : Screen::hitTest(local);
}

void QuestsMapScreen::createChildren(const std::shared_ptr<QuestVO>& quest) {
  _map = make<QuestMap>(quest);
  _mapSheet = add(make<TouchSheet>(_map, AlignUtil::stageRect(), 0, 0, false, false));
  _mapSheet->lockZoom(true);
  _map->onFreed = {*this, [this](Point place) { onFreed(place); }};
  if (ENABLE_COINS) _coinsBar = add(make<CoinsBar>());
  _livesBar = add(make<LivesBar>());
  _closeButton = Parts(*this, "QuestMapScreen").button("closeButton", "panels/closeButton", {*this, [this] {
                                                                                               onClose();
                                                                                             }});
  _settingsPanel = add(make<SettingsPanel2>());
  _settingsPanel->init();
  created = true;
}

void QuestsMapScreen::removeChildren() {
  removeAll(true);
  _mapSheet = nullptr;
  _coinsBar = _livesBar = nullptr;
  created = false;
}

void QuestsMapScreen::onResize() {
  if (!created) return;
  _mapSheet->viewport(AlignUtil::stageRect());
  _mapSheet->autoZoom(_map->centre);
  Point below{0, TallStage::margin()};
  if (_coinsBar) LayoutManager::position(*_coinsBar, "QuestMapScreen.coinsBar", below);
  LayoutManager::position(*_livesBar, "QuestMapScreen.livesBar", below);
  LayoutManager::position(*_closeButton, "QuestMapScreen.closeButton", below);
  LayoutManager::positionFromRight(*_closeButton, "QuestMapScreen.closeButton");
}

// The player only watches: the quest is over.
void QuestsMapScreen::onFreed(Point place) {
  touchable = false;
  Point at = _map->toStage(place);
  _mapSheet->scroll({AlignUtil::STAGE_WIDTH / 2 - at.x, AlignUtil::STAGE_HEIGHT / 2 - at.y}, true, false);
}

void QuestsMapScreen::onUserLoaded() {
  if (!created) return;
  _map->update(false);
  onResize();
}

// Without the pending events of `initObj`: they were told already.
void QuestsMapScreen::onLocaleChange() {
  if (!created || Context::screensManager().currentScreen() != this) return;
  removeChildren();
  show(Value::map({{"quest", Context::userModel().currentQuest}}));
}

void QuestsMapScreen::hide() {
  Screen::hide();
  removeChildren();
  AssetsManager& assets = Context::assetsManager();
  assets.removeAtlases(SetupMap::qmapSlices());
  if (!Context::isMobile()) return;  // the page's world map uses the quest atlases, too
  Context::animationsManager().removeTextureAtlases(SetupMap::questAtlases());
  assets.removeAtlases(SetupMap::questAtlases());
}

void QuestsMapScreen::showControls(bool visible) {
  if (!created) return;
  _closeButton->visible(visible);
  _settingsPanel->visible(visible);
}

void QuestsMapScreen::onAnimalEscaped() {
  showControls(true);
  onClose();
}

void QuestsMapScreen::onClose() {
  Context::root().showLoading();
  machine().tweens.after(LEAVE_AFTER, {*this, [] { backToMap(); }});
}

void QuestsMapScreen::backToMap() {
  Context::root().send(ScreenEvent::CHANGE_SCREEN,
                       {.screenName = GameApp::MAP_SCREEN, .initObj = Value::map({{"backFromQuest", true}})});
}

}  // namespace game
