#include "view/game/Board.h"

#include "controller/Context.h"
#include "core/utils/ArrayUtil.h"
#include "core/utils/MathUtil.h"
#include "events/GameEvent.h"
#include "events/ScoreEvent.h"
#include "events/TutorialEvent.h"
#include "model/GameModel.h"
#include "model/HelpersModel.h"
#include "model/RigModel.h"
#include "model/TutorialsModel.h"
#include "model/UserModel.h"
#include "platform/Machine.h"
#include "view/game/AnimalCharges.h"
#include "view/game/BoardBottomLayer.h"
#include "view/game/BoardConfig.h"
#include "view/game/elements/Bull.h"
#include "view/game/elements/MovesBomb.h"
#include "view/game/manager/BoardEffects.h"
#include "view/game/systems/BoardUtils.h"
#include "view/game/systems/DestroySystem.h"
#include "view/game/systems/DropSystem.h"
#include "view/game/systems/EndingSystem.h"
#include "view/game/systems/HelpersSystem.h"
#include "view/game/systems/HintSystem.h"
#include "view/game/systems/InputSystem.h"
#include "view/game/systems/MatchingSystem.h"
#include "view/game/systems/ObstaclesSystem.h"
#include "view/game/systems/PredictionSystem.h"
#include "view/game/systems/RefillSystem.h"

using namespace platform;

namespace game {

Board::Board(std::shared_ptr<LevelVO> level, Container& parentContainer)
    : levelVO(std::move(level)),
      levelData(levelVO->layout),
      gemsMatrix(Grid<GemPtr>::like(levelData)),
      reservedMatrix(gemsMatrix),
      _parentContainer(parentContainer) {}

Board::~Board() = default;

void Board::made() {
  Container::made();
  if (BoardUtils::instance) BoardUtils::instance->dispose();
  // The systems hear events in this order.
  boardUtils = make<BoardUtils>(*this);
  boardEffects = make<BoardEffects>(*_parentContainer.parent());
  predictionSystem = make<PredictionSystem>(*this);
  dropSystem = make<DropSystem>(*this);
  refillSystem = make<RefillSystem>(*this);
  matchingSystem = make<MatchingSystem>(*this);
  destroySystem = make<DestroySystem>(*this);
  inputSystem = make<InputSystem>(*this);
  obstaclesSystem = make<ObstaclesSystem>(*this);
  helpersSystem = make<HelpersSystem>(*this);
  hintSystem = make<HintSystem>(*this);
  endingSystem = make<EndingSystem>(*this);
  animalCharges = make<AnimalCharges>(*this);

  RigModel::checkRigMode(*levelVO);
  levelVO->rigged = !RigModel::isOff();
  UserVO& user = *Context::userModel().user();
  int index = levelVO->number - 1;
  if (UserVO::at(user.levelRigMode, index) != RigModel::RIG_MODE_EASY)
    user.levelLastAttempts[index] = user.currentTime;
}

void Board::finalizeCTOR() {
  on<&Board::onBoardStable>(BoardEvent::BOARD_STABLE, *this);
  on<&Board::startEngine>(BoardEvent::START_ENGINE, *this);
  on<&Board::removeAllZeroMBombs>(BoardEvent::REMOVE_ALL_ZERO_MBOMBS, *this);
  on<&Board::checkShuffleCase>(BoardEvent::CHECK_SHUFFLE_CASE, *this);
  on<&Board::highlightGems>(BoardEvent::HIGHLIGHT_GEMS, *this);
  on<&Board::dehighlightGems>(BoardEvent::DEHIGHLIGHT_GEMS, *this);
  on<&Board::prepareBulls>(BoardEvent::PREPARE_BULLS, *this);
  Dispatcher& game = *Context::dispatcher();
  game.on<&Board::startBoard>(GameEvent::GAME_STARTED, *this);
  game.on<&Board::onActivateHelper>(HelperEvent::ACTIVATE_HELPER, *this);
  game.on(GameEvent::FINAL_EXPLOSTION_BEGIN, {*this, [this] { _isFinalExplosionsBegin = true; }});
  game.on(GameEvent::FINAL_EXPLOSTION_END, {*this, [this] { _isFinalExplosionsBegin = false; }});
  machine().tweens.each({*this, [this] {
                           wakeGems();
                           Context::gameModel().boardMoves = inputSystem->locked;
                         }});

  createBoard();
  Context::gameModel().canUseDetonateAnimals(boardUtils->checkDAUsability());
}

void Board::onDispose() {
  for (Owner* system : std::initializer_list<Owner*>{
           boardEffects.get(), boardUtils.get(), dropSystem.get(), refillSystem.get(), matchingSystem.get(),
           destroySystem.get(), inputSystem.get(), obstaclesSystem.get(), helpersSystem.get(),
           hintSystem.get(), endingSystem.get(), animalCharges.get(), predictionSystem.get()})
    system->dispose();
  stopEngine();
  gemsMatrix = reservedMatrix = {};
  _falling.clear();
  _bulls.clear();
  Container::onDispose();
}

// The start position: no line stands in it, and there is a move.
void Board::createBoard() {
  constexpr int enough = 2000;  // lines are left standing where the level's colours make nothing else
  for (int rebuilt = 0;; ++rebuilt) {
    refillSystem->instantFill();
    for (int i = 0; i < enough && matchingSystem->checkCombinations(); ++i) refillSystem->instantFill();
    refillSystem->applyLayout();
    if (hintSystem->hint() || rebuilt > BoardConfig::MAX_BOARD_CREATION_ATTEMPTS) return;
    clearGemsMatrix();
  }
}

void Board::clearGemsMatrix() {
  for (auto [row, column] : slotsOf(gemsMatrix)) {
    if (GemPtr gem = gemsMatrix.get(row, column)) gem->dispose();
    gemsMatrix.set(row, column, nullptr);
  }
}

void Board::startBoard() {
  playing = true;
  inputSystem->disabled = false;
  hintSystem->startHint();
  state = {};
  checkShuffleCase();  // ropes may lie across the only moves, or slots wait for their pieces
}

Node* Board::hitTest(Point local) {
  Point size{levelData.columns(0) * Gem::GEM_SLOT_SIZE.x, levelData.rows() * Gem::GEM_SLOT_SIZE.y};
  return Rect{0, 0, size.x, size.y}.contains(local) ? this : nullptr;
}

void Board::replace(Gem& old, const GemPtr& by, double seen) {
  gemsMatrix.set(old.row, old.column, by);
  if (reservedMatrix.get(old.row, old.column).get() == &old)  // the old piece was falling there
    reservedMatrix.set(old.row, old.column, nullptr);
  old.clearContainer();
  if (seen <= 0) return old.dispose();
  machine().tweens.after(seen, {old, [&old] { old.dispose(); }});
}

void Board::letFall(const GemPtr& gem) {
  if (!core::ArrayUtil::arrayContainsValue(_falling, gem)) _falling.push_back(gem);
}

void Board::wakeGems() {
  // Pieces that wake draw random numbers: rounding must not make one wake a frame later in the same game.
  double now = machine().tweens.now() + 1e-6;
  if (now < _wakeAt) return;
  _wakeAt = std::numeric_limits<double>::infinity();
  for (auto [row, column] : slotsOf(gemsMatrix))
    if (const GemPtr& gem = gemsMatrix.get(row, column)) {
      gem->wake(now);
      wakeAt(gem->wakesAt());
    }
}

// The engine.

void Board::startEngine() {
  if (!playing || _engineRunning) return;
  _engineRunning = true;
  _tickCounter = ENGINE_TICK_LIMIT;  // the first tick looks for matches
  Context::stage().on<&Board::onEngineTick>(FrameEvent::FRAME, *this);
  inputSystem->locked = true;
}

void Board::stopEngine() {
  if (!_engineRunning) return;
  _engineRunning = false;
  Context::stage().off<&Board::onEngineTick>(FrameEvent::FRAME, *this);
  inputSystem->locked = state.boardShuffling;
  inputSystem->onEngineStopped();
}

void Board::onEngineTick(const FrameEvent& frame) {
  Context::dispatcher()->send(GameEvent::MOVE_TICK);
  double seconds = std::min(frame.seconds, 0.1);  // after a pause of the program nothing falls past its slot
  moveTick(seconds * pace());
  bool drops = dropSystem->dropGems();
  bool refills = refillSystem->refillEntryPoints();
  // In the finale nobody plays: one thing follows the other without a pause, and obstacles rest.
  bool isFinale = endingSystem->endingInitiated;
  if (++_tickCounter < ENGINE_TICK_LIMIT && !isFinale) return;
  _tickCounter = 0;
  bool matches = matchingSystem->tryMatching();
  Context::dispatcher()->send(GameEvent::TRYING_MATCH);
  if (matches || drops || refills || !quiet()) return;
  if (!state.obstaclesHasLaunched && !isFinale) {
    state.obstaclesHasLaunched = true;
    return obstaclesSystem->launchObstacles();
  }
  boardUtils->dispatchBoardEvent(BoardEvent::BOARD_STABLE);
  stopEngine();
}

double Board::pace() const { return endingSystem->endingInitiated ? BoardConfig::FINALE_PACE : 1; }

void Board::moveTick(double seconds) {
  for (size_t i = 0, count = _falling.size(); i < count; ++i)  // the list may grow
    if (!_falling[i]->moveTick(seconds)) _falling[i] = nullptr;
  std::erase(_falling, nullptr);
}

bool Board::quiet() const {
  return !matchingSystem->isComboExplosionInitiated && !dropSystem->hasGemsInMotion() &&
         !refillSystem->hasGemsInMotion() && !Context::gameModel().hasLockedTasks() &&
         !state.someObstaclesCreating() && !state.someObstaclesIsMoving() &&
         !boardUtils->hasGemsToRemoveOrExploding() && !boardUtils->hasLateEvents() &&
         !helpersSystem->working();
}

// The stable board.

void Board::onBoardStable() {
  GameModel& model = Context::gameModel();
  if (!_isFinalExplosionsBegin) boardEffects->encouragingMessageEffect2();
  if (animalCharges->placeAims()) return;  // the animals' last shot starts the engine again
  model.cyclesCnt = 1;
  model.flyingDelay = 0;
  model.canUseDetonateAnimals(boardUtils->checkDAUsability());
  inputSystem->onStable();
  refillSystem->resetEntryPointsDisplacements();
  Context::dispatcher()->send(GameEvent::BOARD_STABLE);
  if (hasBottomObjects && boardUtils->bottomLayer && !boardUtils->bottomLayer->allSpinnersStopped()) return;

  if (checkEndingAndReshuffle()) {
    if (model.movesLeft() == 0 && model.extraMoves == 0) predictionSystem->calcFuuProgress();
    return;
  }
  if (!endingSystem->endingInitiated)
    TutorialsModel::tell(TutorialEvent::TUTORIAL_TRIGGER_STABLE_BOARD, Context::userModel().currentLevel);
  predictionSystem->calcGameProgress();
  double behind = predictionSystem->movesProgress - predictionSystem->matchesProgress;
  if (behind >= PredictionSystem::TOUGH_SPOTS_CHANGES_DIFF) predictionSystem->changeHardSpots();
}

// True when the level's end or a shuffle takes over.
bool Board::checkEndingAndReshuffle() {
  if (!Context::gameModel().playing) return true;
  hintSystem->hideHint();
  bool ends = endingSystem->checkGameEnding();
  bool won = endingSystem->endingInitiated || endingSystem->finalAnimalBombsInitiated;
  if (!ends && !won && helpersSystem->checkReshuffle()) return true;
  clearObstaclesStates();
  return ends;
}

void Board::clearObstaclesStates() {
  state.reset();
  hintSystem->startHint();
  GameModel& model = Context::gameModel();
  model.flyingDelay = 0;
  model.prevTaskTarget = 0;
  model.updateTasksFlyingStatus();
}

void Board::checkShuffleCase() {
  bool moves = dropSystem->dropGems() || refillSystem->refillEntryPoints();
  if (!moves && hintSystem->hint()) return;
  startEngine();
  state.obstaclesHasLaunched = true;  // the stable board comes next, and with it the shuffle
}

void Board::onActivateHelper(const HelperEvent& event) {
  if (event.helper == HelpersModel::NEUTRALIZE_BOMB) startEngine();
}

void Board::removeAllZeroMBombs() {
  bool found = false;
  for (auto [row, column] : slotsOf(gemsMatrix)) {
    auto bomb = std::dynamic_pointer_cast<MovesBomb>(gemsMatrix.get(row, column));
    if (!bomb || bomb->moves() > 0) continue;
    bomb->clearContainer();
    bomb->remove();
    gemsMatrix.set(row, column, nullptr);
    found = true;
  }
  if (found) startEngine();
}

void Board::select(const Cells& cells, bool on) {
  for (Point cell : cells.cells)
    if (const GemPtr& gem = gemsMatrix.get(int(cell.y), int(cell.x))) gem->selected(on);
}

// Bulls.

// A line with either of the two swapped pieces pushes the bulls beside it.
void Board::prepareBulls() {
  _bulls.clear();
  for (const GemPtr& landed : inputSystem->gemsSwapped2())
    if (landed) addPushedBulls(landed->row, landed->column);
}

void Board::addPushedBulls(int row, int column) {
  for (const auto& line : LINES_OF_THREE) {
    if (!boardUtils->sameGem(row, column, line)) continue;
    for (const GemPtr& gem : boardUtils->getGems(row, column, line))
      for (const GemPtr& neighbor : boardUtils->getNeighbors(*gem))
        if (auto bull = std::dynamic_pointer_cast<Bull>(neighbor)) {
          bull->pushingGemPoint = {gem->row, gem->column};
          if (!core::ArrayUtil::arrayContainsValue(_bulls, bull)) _bulls.push_back(bull);
        }
  }
}

void Board::launchBulls() {
  for (const auto& bull : Bulls(_bulls))
    if (!bull->removed()) launch(*bull);  // a blast may have met it since
}

// The bull runs towards the piece that pushed it and on, over plain pieces, up to the edge or to the first
// piece of another kind.
void Board::launch(Bull& bull) {
  Slot step{0, core::MathUtil::signum(bull.pushingGemPoint.column - bull.column)};
  if (step.column == 0) step.row = core::MathUtil::signum(bull.pushingGemPoint.row - bull.row);
  Slot from{bull.row, bull.column}, destination = from;
  std::vector<GemPtr> runOver;
  for (Slot at = from;;) {
    at = {at.row + step.row, at.column + step.column};
    const GemPtr& gem = gemsMatrix.get(at.row, at.column);
    if (!gem || step == Slot{0, 0}) break;
    runOver.push_back(gem);
    if (gem->type() != Gem::NORMAL_TYPE || !gem->state().empty()) break;
    destination = at;
  }
  GemPtr self = gemsMatrix.get(from.row, from.column);
  bull.rideTo(destination, runOver, step.column ? step.column : 1);
  gemsMatrix.set(from.row, from.column, nullptr);
  gemsMatrix.set(destination.row, destination.column, self);
  bull.row = destination.row, bull.column = destination.column;
}

}  // namespace game
