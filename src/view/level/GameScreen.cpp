#include "view/level/GameScreen.h"

#include <algorithm>

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "controller/SetupMap.h"
#include "core/managers/AnimationsManager.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "core/managers/PopUpManager.h"
#include "core/managers/ScreensManager.h"
#include "core/utils/AlignUtil.h"
#include "events/MapEvent.h"
#include "events/UserEvent.h"
#include "model/EndGameLoopModel.h"
#include "model/GameModel.h"
#include "model/LevelsModel.h"
#include "model/TournamentLevel.h"
#include "model/TournamentSystem.h"
#include "platform/Machine.h"
#include "platform/base/Log.h"
#include "platform/device/Window.h"
#include "platform/display/Canvas.h"
#include "util/DisposeView.h"
#include "util/TallStage.h"
#include "util/WideStage.h"
#include "view/app/SettingsPanel2.h"
#include "view/boosters/HelperHint.h"
#include "view/boosters/IBoostersBar.h"
#include "view/duels/DuelBars.h"
#include "view/endless/LoopParts.h"
#include "view/game/AnimalCharges.h"
#include "view/game/Board.h"
#include "view/game/FxLayer.h"
#include "view/game/Game.h"
#include "view/level/Background.h"
#include "view/level/LevelBars.h"
#include "view/level/RigReadouts.h"
#include "view/parts/CashBar.h"
#include "view/parts/CoinsBar.h"
#include "view/parts/ExperienceBar.h"
#include "view/parts/LivesBar.h"
#include "view/parts/Parts.h"
#include "view/parts/TotalScoreBar.h"

using namespace core;
using namespace platform;

namespace game {
namespace {

// The animals, from the lower left corner; on tall phones they stand above the settings, and are larger. On a
// wide stage: from the lower right corner.
constexpr Point IBOOSTERS_BAR{160, -40}, PHONE_IBOOSTERS_BAR{160, -60}, TALL_IBOOSTERS_BAR{38, -150},
    WIDE_IBOOSTERS_BAR{-180, -60};
constexpr double TALL_IBOOSTERS_SCALE = 1.2;

// As the player counts: each quest begins with level 1.
int shownNumber(int levelNo) {
  const LevelsModel& levels = Context::levelsModel();
  auto level = levels.getLevel(levelNo);
  if (!level || level->quid.empty()) return levelNo;
  return int(std::ranges::count_if(levels.qlevels(), [&](const auto& other) {
    return other.first <= levelNo && other.second->quid == level->quid;
  }));
}

}  // namespace

void GameScreen::made() {
  Screen::made();
  Context::dispatcher()->on<&GameScreen::onLocaleChange>(UserEvent::LOCALE_CHANGE, *this);
  Context::dispatcher()->on<&GameScreen::showLevelEnd>(GameEvent::SHOW_LEVEL_END, *this);
  Context::dispatcher()->on<&GameScreen::keepPicture>(GameEvent::END_GAME,
                                                      *this);  // while the level still stands
  if (Context::isMobile()) Context::dispatcher()->on<&GameScreen::onResize>(ScreenEvent::RESIZE, *this);
}

void GameScreen::show(const Value& initObj) {
  Screen::show(initObj);
  if (SetupMap::IS_DYNAMIC_FPS) machine().window->frameRate = SetupMap::FPS / 2;
  visible(false);
  disposeView(_lastPicture);  // of a level that ended behind another screen
  if (initObj.isNone()) return;
  if (initObj["activateTournament"].boolean() && !settleDuel()) return;
  int level = initObj["level"].whole();
  Boosters boosters;
  take(initObj["boosters"], boosters);
  if (!Context::levelsModel().getLevel(level)) {
    log(Level::error, "game", "there is no level " + std::to_string(level));
    return goBack();
  }
  if (!loadAssets(level)) return;

  Context::popUpManager().closeScreensPanels();  // which opened while the level was loaded
  Context::root().hideLoading();
  Context::assetsManager().loadClips(SetupMap::nativeAnimations());
  if (!created) createChildren();
  Context::gameModel().startGame(level, boosters);
  _settingsPanel->enableClose(level != 1);
  visible(true);
  Context::dispatcher()->send(MapEvent::PAUSE_MAP);
  startLevel(level, boosters);
}

// Whether the level's pictures are there; else the screen shows itself again when they have come.
bool GameScreen::loadAssets(int level) {
  auto atlases = Context::levelsModel().gameAtlases(level);
  if (Context::isMobile() || !SetupMap::FIRST_RUN || level > 1)
    for (const AtlasRecord& atlas : SetupMap::gameAnimAtlases()) atlases.push_back(atlas);
  std::string background = SetupMap::getGameBackground(Background::getBackgroundForLevel(level));
  if (!_assets.ready(atlases, {background}, {*this, [this] { show(Value(this->initObj)); }},
                     {*this, [this] { goBack(); }}))
    return false;
  Context::animationsManager().addTextureAtlases(atlases);
  return true;
}

// To the map where the level was chosen. A duel's round may be entered again.
void GameScreen::goBack() {
  Context::tourneySystem().cancelGame();
  Context::endGameLoopModel().isSetStarted = false;
  int level = initObj["level"].whole();
  bool isQuest = level > QLEVELS_BEGIN;
  Context::dispatcher()->send(ScreenEvent::CHANGE_SCREEN,
                              {.screenName = isQuest ? GameApp::QMAP_SCREEN : GameApp::MAP_SCREEN,
                               .initObj = Value::map({{"level", level}})});
}

void GameScreen::createChildren() {
  _background = add(make<Background>());
  _game = add(make<Game>());
  if (ENABLE_COINS) addBar(make<CoinsBar>(), "coinsBar");
  if (ENABLE_CASH) addBar(make<CashBar>(), "cashBar");
  if (ENABLE_LIVES) addBar(make<LivesBar>(), "livesBar");
  if (ENABLE_EXPERIENCE) addBar(make<ExperienceBar>(), "experienceBar");
  if (ENABLE_TOTAL_SCORE) addBar(make<TotalScoreBar>(), "totalScoreBar");
  if (Context::isMobile()) _helperHint = make<HelperHint>();
  _settingsPanel = add(make<SettingsPanel2>());
  _settingsPanel->init();
  onResize();
  // These listeners come after those of the game view, which makes the board.
  Dispatcher& root = *Context::dispatcher();
  root.off<&GameScreen::onStartGame>(GameEvent::START_GAME, *this);
  root.on<&GameScreen::onStartGame>(GameEvent::START_GAME, *this);
  root.on<&GameScreen::onEndGame>(GameEvent::END_GAME, *this);
  created = true;
}

void GameScreen::addBar(const std::shared_ptr<Node>& bar, const char* place) {
  add(bar);
  bar->name = place;
  LayoutManager::apply(*bar, std::string("GameScreen.") + place);
  _playerBars.push_back(bar);
}

void GameScreen::removeChildren() {
  if (!created) return;
  onEndGame();
  disposeView(_helperHint);
  removeAll(true);
  _background = nullptr, _game = nullptr, _playerBars.clear();
  _settingsPanel = nullptr, _iboostersBar = nullptr;
  created = false;
}

// A level that is being played goes on in the old language.
void GameScreen::onLocaleChange() {
  if (Context::screensManager().currentScreen() != this) removeChildren();
}

void GameScreen::onStartGame(const GameEvent& event) {
  if (Context::tourneySystem().playingNowTGame)
    _bars = {make<DuelBars>(*this, true), make<DuelBars>(*this, false)};  // the player's tips are in front
  else
    _bars = {make<LevelBars>(*this)};
  disposeView(_iboostersBar);
  if (!SetupMap::FIRST_RUN || event.level > 1) {
    // Below the bars, whose tips may reach over the animals.
    _iboostersBar = add(make<IBoostersBar>(_game->board()->animalCharges), indexOf(*_game) + 1);
    _iboostersBar->visible(false);
  } else {  // a new player's first level goes without animals
    for (AnimalCharge& animal : _game->board()->animalCharges->animals) animal.enabled = false;
  }
  FxLayer::get();
  add(FxLayer::inst);

  addLevelText(event.level);
  if (SetupMap::ALLOW_TQA) addWinButton(), addRecordText();
  add(_settingsPanel);
  if (SetupMap::DEBUG_RIG_SYSTEM) _readouts = add(make<RigReadouts>());
  onResize();
}

void GameScreen::addLevelText(int level) {
  const EndGameLoopModel& loop = Context::endGameLoopModel();
  std::string text = loop.isSetStarted
                         ? LoopParts::title("panel_levelStart_level_egl", loop.currentLevel())
                         : Context::langManager().getLang("panel_levelStart_level", shownNumber(level));
  _txtLevel = Parts(*this, "GameScreen").text("txtLevelNum", text);
  _txtLevel->visible(!Context::tourneySystem().playingNowTGame || SetupMap::ALLOW_TQA);
  _settingsPanel->neighbour = _txtLevel;
}

// The level goes at once, but the player sees it until clouds have closed over the screen.
void GameScreen::keepPicture() {
  const Stage& stage = Context::stage();
  Canvas canvas(stage.stageWidth, stage.stageHeight, stage.viewport.width / stage.stageWidth);
  canvas.draw(*this);
  _lastPicture = add(make<Image>(canvas.region()));
}

void GameScreen::onEndGame() {
  disposeView(_levelStartQueue);
  for (const auto& bars : std::exchange(_bars, {})) bars->dispose();
  disposeView(_txtLevel);
  disposeView(_readouts);
}

void GameScreen::onResize() {
  for (const auto& bar : _playerBars) LayoutManager::position(*bar, "GameScreen." + bar->name);
  if (_helperHint) _helperHint->boardMoved();
  if (_iboostersRise) _iboostersRise->kill();  // it would end in their old place
  double bottom = AlignUtil::STAGE_HEIGHT - (Context::isMobile() ? TallStage::margin() : 0);
  bool isTall = Context::isMobile() && TallStage::is();
  if (_iboostersBar) {
    Point corner = isTall ? TALL_IBOOSTERS_BAR : Context::isMobile() ? PHONE_IBOOSTERS_BAR : IBOOSTERS_BAR;
    if (WideStage::is()) corner = WIDE_IBOOSTERS_BAR + Point{double(AlignUtil::STAGE_WIDTH), 0};
    _iboostersBar->place();
    _iboostersBar->x = corner.x, _iboostersBar->y = bottom + corner.y;
    _iboostersBar->scaleX = _iboostersBar->scaleY = isTall ? TALL_IBOOSTERS_SCALE : 1;
  }
  if (_txtLevel && Context::isMobile())
    AlignUtil::leftBottom(Rect{0, 0, AlignUtil::screenSize().x, bottom}, *_txtLevel,
                          isTall ? Point{90, -24} : Point{0, -100});
  if (Node* record = find("txtRecord")) record->x = _txtLevel->x, record->y = _txtLevel->y - record->height();
}

void GameScreen::hide() {
  disposeView(_duelLevel);
  disposeView(_lastPicture);
  if (Context::isMobile()) {
    AssetsManager& assets = Context::assetsManager();
    removeChildren();
    for (const SetupMap::Atlases& atlases : {SetupMap::gameAtlases(), SetupMap::gameAnimAtlases()}) {
      Context::animationsManager().removeTextureAtlases(atlases);
      assets.removeAtlases(atlases);
    }
    assets.removeTexture(Background::textureName(initObj["level"].whole()));
  }
  Screen::hide();
}

}  // namespace game
