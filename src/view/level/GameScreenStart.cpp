#include "controller/Context.h"
#include "controller/LoadController.h"
#include "controller/SetupMap.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/SoundsManager.h"
#include "core/utils/AlignUtil.h"
#include "core/utils/ArrayUtil.h"
#include "core/utils/MathUtil.h"
#include "events/OpenAlertEvent.h"
#include "events/Openings.h"
#include "events/TutorialEvent.h"
#include "model/GameModel.h"
#include "model/HelpersModel.h"
#include "model/TournamentSystem.h"
#include "model/TutorialsModel.h"
#include "platform/Machine.h"
#include "util/Callback.h"
#include "view/boosters/IBoostersBar.h"
#include "view/game/Game.h"
#include "view/game/manager/BoardEffects.h"
#include "view/game/systems/BoardUtils.h"
#include "view/level/GameScreen.h"

using namespace core;
using namespace platform;

namespace game {
namespace {

constexpr int FRAMES_BEFORE_GOALS = 12;
constexpr double FLIGHT_TIME = 2;

double iconScale() { return Context::isMobile() ? 0.8 : 0.65; }

// The piece that a booster changes: one of that colour, else any that may be changed. No two boosters get the
// same piece.
GemPtr targetOf(int color) {
  const auto& taken = Context::gameModel().boostedGems;
  auto byColor = BoardUtils::instance->getRandomAllColorsBoostersCandidates();
  auto gems = BoardUtils::instance->getBoostersCandidates(int(taken.size()) + 1);
  if (size_t(color) < byColor.size()) gems.insert(gems.begin(), byColor[size_t(color)]);
  auto free = std::ranges::find_if(
      gems, [&](const GemPtr& gem) { return gem && !ArrayUtil::arrayContainsValue(taken, gem); });
  return free == gems.end() ? nullptr : *free;
}

}  // namespace

void GameScreen::startLevel(int level, const Boosters& boosters) {
  if (_levelStartQueue) _levelStartQueue->dispose();
  auto queue = _levelStartQueue = make<ActionsQueue>();
  queue->pushAction({*queue, [this, level] { showGoals(level); }});
  queue->pushAction({*queue, [this] { _game->playIntro({*_levelStartQueue, [this] { showIBoosters(); }}); }});
  if (!boosters.empty()) queue->pushAction({*queue, [this, boosters] { distributeBoosters(boosters); }});
  queue->pushAction({*queue, [this] { startBoard(); }});
  machine().tweens.afterFrames(FRAMES_BEFORE_GOALS,
                               {*queue, [queue = queue.get()] { queue->executeFirst(); }});
}

void GameScreen::showGoals(int level) {
  ActionsQueue& queue = *_levelStartQueue;
  LevelGoals goals{level, Callback::of({queue, [&queue] { queue.executeNext(); }})};
  Context::dispatcher()->send(OpenAlertEvent::LEVEL_GOAL_ALERT,
                              {.initObj = with(goals), .offset = Point{0, 15}});
}

void GameScreen::showIBoosters() {
  if (_iboostersBar) {
    _iboostersBar->visible(true);
    _iboostersRise = machine().tweens.from(*_iboostersBar, 0.5, {{&_iboostersBar->y, 100, true}});
  }
  ActionsQueue& queue = *_levelStartQueue;
  machine().tweens.after(0.1, {queue, [&queue] { queue.executeNext(); }});
}

void GameScreen::distributeBoosters(const Boosters& boosters) {
  GameModel& model = Context::gameModel();
  _queuedBoosters = 0;
  double delay = 0;
  for (const std::string& booster : boosters) {
    if (Context::helpersModel().getAmount(booster) == 0) continue;
    int before = _queuedBoosters;
    auto flyTo = [&](int color, std::string_view type, bool usesBooster) {
      GemPtr gem = targetOf(color);
      if (!gem) return;
      gem->color = color;  // in another one the special piece has no picture, or no blast
      model.boostedGems.push_back(gem);
      flyToGem(booster, gem, type, delay, usesBooster);
    };
    if (booster == HelpersModel::MOVES_BONUS) flyToMovesBar(booster, delay);
    if (booster == HelpersModel::STRIPES) flyTo(1, Gem::COLUMN_BOMB_TYPE, false);
    if (booster == HelpersModel::STRIPES) flyTo(4, Gem::ROW_BOMB_TYPE, true);
    if (booster == HelpersModel::WRAPS) flyTo(2, Gem::WRAPPED_BOMB_TYPE, true);
    if (_queuedBoosters > before) delay += FLIGHT_TIME;
  }
  if (_queuedBoosters == 0) _levelStartQueue->executeNext();
}

void GameScreen::flyToMovesBar(const std::string& booster, double delay) {
  auto landed = [this, booster] {
    Context::helpersModel().useHelper(booster);
    onBoosterLanded();
  };
  fly(booster, fromStage(BoardEffects::movesCounter()), iconScale() * 0.7, delay,
      {*_levelStartQueue, landed});
}

void GameScreen::flyToGem(const std::string& booster, const GemPtr& gem, std::string_view type, double delay,
                          bool usesBooster) {
  auto landed = [this, booster, gem, type, usesBooster] {
    BoardUtils::instance->transformGem(gem, type);
    Context::gameModel().canUseDetonateAnimals(true);
    if (usesBooster) Context::helpersModel().useHelper(booster);
    onBoosterLanded();
  };
  Point middle = gem->parent()->toStage(Point{gem->x, gem->y} + Gem::GEM_SLOT_SIZE * 0.5);
  auto icon = fly(booster, fromStage(middle), iconScale(), delay, {*_levelStartQueue, landed});
  if (type == Gem::ROW_BOMB_TYPE) AlignUtil::scale(*icon, 0.5);  // the second picture of one booster
}

std::shared_ptr<Image> GameScreen::fly(const std::string& booster, Point to, double scale, double delay,
                                       Call<> onLanded) {
  ++_queuedBoosters;
  auto icon = add(make<Image>(Context::assetsManager().getTexture("helpers/" + booster)));
  AlignUtil::pivotCenter(*icon);
  AlignUtil::scale(*icon, iconScale());
  icon->x = AlignUtil::STAGE_WIDTH + 100;
  icon->y = AlignUtil::STAGE_HEIGHT / 2 + MathUtil::randomNumber(0, 40);
  auto glow = std::make_shared<GlowFilter>();
  glow->colour = 0xffffff;
  glow->blur = 2;
  icon->filter = glow;
  icon->visible(false);
  machine().tweens.after(delay, {*icon, [] { Context::soundsManager().playSound("boosterLanding"); }});
  auto land = [icon = icon.get(), onLanded] {
    icon->dispose();
    onLanded();
  };
  AlignUtil::flyPath(*icon, to,
                     {.scale = scale, .duration = FLIGHT_TIME, .delay = delay, .onComplete = {*icon, land}});
  return icon;
}

void GameScreen::onBoosterLanded() {
  if (--_queuedBoosters > 0) return;
  ActionsQueue& queue = *_levelStartQueue;
  machine().tweens.after(1, {queue, [&queue] { queue.executeNext(); }});
}

void GameScreen::startBoard() {
  Context::gameModel().playing = true;
  Context::dispatcher()->send(GameEvent::GAME_STARTED);
  if (Context::tourneySystem().playingNowTGame) beginDuel();
  TutorialsModel::tell(TutorialEvent::TUTORIAL_TRIGGER_GAME_STARTED, initObj["level"].whole());
  if (SetupMap::FIRST_RUN) Context::loadController().loadAssetsInBackground();
}

}  // namespace game
