#include "view/game/systems/EndingSystem.h"

#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "core/managers/SoundsManager.h"
#include "core/utils/AlignUtil.h"
#include "core/utils/ArrayUtil.h"
#include "events/GameEvent.h"
#include "model/GameModel.h"
#include "model/TournamentSystem.h"
#include "model/UserModel.h"
#include "platform/device/Window.h"
#include "view/game/BoardConfig.h"
#include "view/game/FxLayer.h"
#include "view/game/elements/AimGem.h"
#include "view/game/elements/MovesBomb.h"
#include "view/game/manager/BoardEffects.h"
#include "view/game/systems/BoardUtils.h"
#include "view/game/systems/InputSystem.h"
#include "view/game/systems/RefillSystem.h"

using namespace platform;
using core::AlignUtil;

namespace game {
namespace {

constexpr int MOVES_AT_ONCE = 3;
constexpr double FINALE_TIME = 2, FLIGHT_TIME = 0.5;

void funnelOfFirstLevel(const char* step) {
  if (Context::userModel().currentLevel == 1) Context::callsMap().funnel(step);
}

}  // namespace

void EndingSystem::made() {
  BoardSystem::made();
  inst = this;
}

void EndingSystem::onDispose() {
  if (inst == this) inst = nullptr;
  if (_grandFinale) _grandFinale->dispose();
  _bombs.clear();
  BoardSystem::onDispose();
}

bool EndingSystem::checkGameEnding() {
  GameModel& model = Context::gameModel();
  if (disposed() || !model.started()) return false;  // the player may leave in the finale
  if (_grandFinale) return true;                     // the check comes when the clip ends
  if (_nextCheck) _nextCheck->kill();
  if (endingInitiated) {
    continueEnding();
    return true;
  }
  if (model.isWon()) {
    if (!explodeAimGems()) beginEnding();
    return false;
  }
  if (model.movesLeft() == 0) {
    model.performGameEnding();
    return true;
  }
  // Each burning fuse takes a move, a while after it has burnt down.
  int taken = blowMovesBombs() + board.boardEffects->movesToTake();
  if (taken == 0 || model.movesLeft() > taken) return false;
  checkLater(2);
  return true;
}

// While the board moves, its next stable moment brings the check.
void EndingSystem::checkLater(double seconds) {
  _nextCheck = machine().tweens.after(seconds, {*this, [this] {
                                                  if (!board.inputSystem->locked) checkGameEnding();
                                                }});
}

// Pieces that animals are still throwing go off as they land.
bool EndingSystem::explodeAimGems() {
  if (!board.playing) return false;
  bool any = false;
  for (auto [row, column] : slotsOf(gemsMatrix))
    if (auto aim = dynamic_cast<AimGem*>(gemsMatrix.get(row, column).get())) any = aim->forceExplode = true;
  if (any) finalAnimalBombsInitiated = true;
  return any;
}

int EndingSystem::blowMovesBombs() {
  if (!board.playing || finalAnimalBombsInitiated || !board.hasMovesBombs) return 0;
  std::vector<GemPtr> blown;
  for (auto [row, column] : slotsOf(gemsMatrix))
    if (auto bomb = std::dynamic_pointer_cast<MovesBomb>(gemsMatrix.get(row, column));
        bomb && bomb->moves() == 0)
      blown.push_back(bomb);
  for (const GemPtr& bomb : blown) static_cast<MovesBomb&>(*bomb).blow();
  return int(blown.size());
}

void EndingSystem::beginEnding() {
  endingInitiated = true;
  CallsMap::movesLeftAtEnding = Context::gameModel().movesLeft();
  board.inputSystem->disabled = true;
  board.inputSystem->arm({});
  board.refillSystem->changeColorDropRate();
  Context::dispatcher()->send(GameEvent::SHOW_TASKS);  // the moves count down there
  if (Context::gameModel().movesLeft() > 0)
    showGrandFinale();
  else
    checkLater(0.5);
}

void EndingSystem::continueEnding() {
  GameModel& model = Context::gameModel();
  if (model.movesLeft() > 0) {
    Context::dispatcher()->send(GameEvent::FINAL_EXPLOSTION_BEGIN);
    convertMovesToStripes();
  } else if (board.boardUtils->noExplosivesLeft()) {
    model.performGameEnding();
  } else {
    explodeBombsAtEnding();
  }
  if (model.movesLeft() <= 0) Context::dispatcher()->send(GameEvent::FINAL_EXPLOSTION_END);
}

void EndingSystem::showGrandFinale() {
  funnelOfFirstLevel("grandFinalePrepare");
  _grandFinale = FullScreenClip::play("GrandFinale");
  if (!_grandFinale) return endGrandFinale();
  funnelOfFirstLevel("grandFinaleStart");
  if (SetupMap::IS_DYNAMIC_FPS) machine().window->frameRate = SetupMap::FPS / 2;
  Context::soundsManager().playSound("grandFinale");
  machine().tweens.after(FINALE_TIME, {*this, [this] { endGrandFinale(); }});
}

void EndingSystem::endGrandFinale() {
  funnelOfFirstLevel("grandFinaleEnd");
  if (SetupMap::IS_DYNAMIC_FPS) machine().window->frameRate = SetupMap::FPS;
  if (auto clip = std::exchange(_grandFinale, nullptr)) clip->dispose();
  checkGameEnding();
}

void EndingSystem::convertMovesToStripes() {
  GameModel& model = Context::gameModel();
  auto gems = board.boardUtils->getBoostersCandidates(std::min(model.movesLeft(), MOVES_AT_ONCE), true);
  for (size_t i = 0; i < gems.size(); ++i)
    sendMove(gems[i], double(i) * BoardConfig::MOVES_TO_STRIPES_DELAY, i + 1 == gems.size());
  if (!gems.empty()) return;
  // No piece takes a move. New ones may come when something goes off; else the moves are lost.
  if (!board.boardUtils->noExplosivesLeft()) return explodeBombsAtEnding();
  model.movesLeft(0);
  checkLater(0);
}

void EndingSystem::sendMove(const GemPtr& gem, double delay, bool isLast) {
  if (auto image = board.boardEffects->createStripeGhost2(Gem::specialOf(gem->color), gem->color)) {
    FxLayer& layer = FxLayer::get();
    layer.add(image);
    AlignUtil::pivotCenter(*image, false);
    Point from = BoardEffects::movesCounter();
    image->x = from.x, image->y = from.y;
    image->visible(false);
    AlignUtil::flyPath(*image, layer.fromStage(gem->pos()),
                       {.duration = FLIGHT_TIME,
                        .delay = delay,
                        .curvatureFactor = 0.1,
                        .onComplete = {*image, [image = image.get()] { image->dispose(); }}});
  }
  machine().tweens.after(delay + FLIGHT_TIME, {*this, [this, gem, isLast] {
                                                 transform(gem);
                                                 if (isLast) explodeBombsAtEnding();
                                               }});
}

void EndingSystem::transform(const GemPtr& gem) {
  if (Context::tourneySystem().playingNowTGame) {
    int score = GameModel::TSCORING["finalMoves"].whole();
    Context::dispatcher()->send(ScoreEvent::TSCORE_UPDATE, {.score = score});
    Context::dispatcher()->send(ScoreEvent::TSCORE_UPDATE_SHOW, {.pos = gem->pos(), .score = score});
  }
  if (!gem->removed()) gem->type(Gem::specialOf(gem->color));
  Context::soundsManager().playSound("transform");
  Context::gameModel().movesLeft(Context::gameModel().movesLeft() - 1);
}

void EndingSystem::explodeBombsAtEnding() {
  board.inputSystem->disabled = true;
  std::vector<GemPtr> bombs;
  for (auto [row, column] : slotsOf(gemsMatrix))
    if (const GemPtr& gem = gemsMatrix.get(row, column); gem && gem->isExplosive()) bombs.push_back(gem);
  if (bombs.empty()) return board.boardUtils->dispatchBoardEvent(BoardEvent::BOARD_STABLE);
  _bombs = core::ArrayUtil::shuffle(std::move(bombs));
  explodeLater();
}

void EndingSystem::explodeLater() {
  if (_nextBlow) _nextBlow->kill();
  _nextBlow = machine().tweens.after(BoardConfig::CC_BLOW_DELAY_EXPLODE, {*this, [this] { explodeNext(); }});
}

void EndingSystem::explodeNext() {
  while (!_bombs.empty()) {
    GemPtr bomb = std::move(_bombs.back());
    _bombs.pop_back();
    if (bomb->removed()) continue;  // an earlier bomb has hit it
    board.boardUtils->dispatchBoardEvent(BoardEvent::REMOVE_GEMS, {.gems = {bomb}});
    break;
  }
  if (!_bombs.empty()) explodeLater();
}

}  // namespace game
