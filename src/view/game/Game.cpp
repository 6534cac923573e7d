#include "view/game/Game.h"

#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "core/events/ScreenEvent.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LayoutManager.h"
#include "core/utils/AlignUtil.h"
#include "core/utils/ArrayUtil.h"
#include "core/utils/DisplayUtil.h"
#include "model/GameModel.h"
#include "model/LevelsModel.h"
#include "model/TournamentSystem.h"
#include "model/TutorialsModel.h"
#include "model/UserModel.h"
#include "util/DisposeView.h"
#include "util/TallStage.h"
#include "util/WideStage.h"
#include "view/game/BoardBottomLayer.h"
#include "view/game/BoardTopLayer.h"
#include "view/game/Frame.h"
#include "view/game/FxLayer.h"
#include "view/game/JellyLayer.h"
#include "view/game/LevelIntro.h"
#include "view/game/systems/BoardUtils.h"
#include "view/game/systems/EndingSystem.h"
#include "view/game/systems/InputSystem.h"
#include "view/game/systems/PredictionSystem.h"

using namespace platform;
using core::AlignUtil;
using core::LayoutManager;

namespace game {
namespace {

// Where the board may stand, between the level's bars.
Rect boardSpace() {
  auto ask = [](const char* place) { return LayoutManager::askRectangle(place).value_or(Rect()); };
  Rect space = ask("GameScreen.boardSpace");
  if (!Context::isMobile()) return space;
  if (WideStage::is()) {
    bool isDuel = Context::tourneySystem().playingNowTGame;
    space = ask(isDuel ? "GameScreen.wideDuelSpace" : "GameScreen.wideBoardSpace");
    space.width += AlignUtil::STAGE_WIDTH - LayoutManager::getDefaultLayoutSize().x;
  } else if (TallStage::is()) {
    space = ask("GameScreen.tallBoardSpace");
    double top = space.y + TallStage::margin(), bottom = space.height + TallStage::margin();
    space = {space.x, top, space.width, AlignUtil::STAGE_HEIGHT - top - bottom};
  } else {
    double more = AlignUtil::STAGE_HEIGHT - LayoutManager::getDefaultLayoutSize(false).y;
    space.y += std::max(0.0, more / 2);
    space.height += std::min(0.0, more);
  }
  return space;
}

// The number of the animal's scene that brings this level's board; 0 for none.
int chooseIntro() {
  const Value& rules = Context::config()["LEVEL_INTRO"];
  const Value& levels = rules["showEveryGame"];
  int passed = Context::userModel().getMaxCompletedLevel(), games = Context::gameModel().gameSessionsCounter;
  int every = rules["showAfterGames"].whole();
  bool shows = (levels[0].number() <= passed && passed <= levels[1].number()) ||
               (!SetupMap::FIRST_RUN && games == 1) || (every > 0 && games % every == 0);
  const Value& allowed = rules[Context::isMobile() ? "allowedAnimMobile" : "allowedAnim"];
  return shows ? core::ArrayUtil::getRandomElement(core::ArrayUtil::toArray(allowed)).whole() : 0;
}

std::optional<uint32_t> scoreColour(const ScoreEvent& event) {
  Value colour;
  if (event.boss)
    colour = LayoutManager::ask("Colors.txtScoreBossColor");
  else if (event.color == -1)
    colour = LayoutManager::ask("Colors.txtScoreJellyColor");
  else if (event.color >= SlotVO::COLOR_BLUEBERRY && event.color <= SlotVO::COLOR_GOLD_COIN)
    colour = 0xffffff;
  else if (event.color > 0)
    colour = LayoutManager::ask("Colors.txtScoreColors")[event.color - 1];
  return colour.isNumber() ? std::optional(uint32_t(colour.whole())) : std::nullopt;
}

}  // namespace

void Game::made() {
  Container::made();
  _container = add(make<Container>());
  _container->visible(false);
  Dispatcher& root = *Context::dispatcher();
  root.on<&Game::onStartGame>(GameEvent::START_GAME, *this);
  root.on<&Game::onEndGame>(GameEvent::END_GAME, *this);
  root.on<&Game::onPauseGame>(GameEvent::PAUSE_GAME, *this);
  root.on<&Game::onResumeGame>(GameEvent::RESUME_GAME, *this);
  root.on<&Game::onScoreUpdate>(ScoreEvent::SCORE_UPDATE, *this);
  root.on<&Game::onTScoreShow>(ScoreEvent::TSCORE_UPDATE_SHOW, *this);
  if (!Context::isMobile()) return;
  root.on<&Game::onResize>(core::ScreenEvent::RESIZE, *this);
}

void Game::onDispose() {
  Context::tutorialsModel().unregisterOrigin("board");
  removeBoard();
  if (FxLayer::inst) FxLayer::inst->dispose();
  Container::onDispose();
}

void Game::onStartGame() {
  auto level = Context::levelsModel().getLevel(Context::userModel().currentLevel);
  _frame = _container->add(make<Frame>(level));
  _board = make<Board>(level, *_container);
  if (!level->bottomObjects.empty()) _bottomLayer = _container->add(make<BoardBottomLayer>(level));
  _jellyLayer = _container->add(make<JellyLayer>(level));
  _container->add(_board);
  if (!level->topObjects.empty()) _topLayer = _container->add(make<BoardTopLayer>(level));

  _board->finalizeCTOR();  // deals the pieces as if there were no layers
  _board->hasBottomObjects = _bottomLayer && _bottomLayer->hasSpinners();
  _board->hasTopObjects = _topLayer != nullptr;
  _board->boardUtils->bottomLayer = _bottomLayer;
  _board->boardUtils->topLayer = _topLayer;
  _board->boardUtils->jellyLayer = _jellyLayer;
  _board->predictionSystem->calcRequiredMatches();
  placeBoard();
}

void Game::placeBoard() {
  Rect space = boardSpace();
  if (Context::isMobile()) Context::tutorialsModel().registerOrigin("board", space);
  FxLayer::get();
  if (!_frame) return;

  if (Context::isMobile())
    AlignUtil::fit(space, *_frame, !TallStage::is());
  else
    AlignUtil::centerMiddle(space, *_frame);
  if (WideStage::is()) AlignUtil::left(Rect{WideStage::leftOf(_frame->width())}, *_frame);
  _container->x = std::exchange(_frame->x, 0);
  _container->y = std::exchange(_frame->y, 0);
  for (Node* layer :
       std::initializer_list<Node*>{_topLayer.get(), _bottomLayer.get(), _jellyLayer.get(), _board.get()})
    if (layer) layer->scaleX = layer->scaleY = _frame->scaleX;
  Context::gameModel().boardPos = {_container->x, _container->y};
  Context::gameModel().boardScale = _board->scaleX;
}

void Game::onResize() {
  if (_intro) _intro->complete();
  placeBoard();
}

void Game::playIntro(Call<> callback) {
  _container->visible(true);
  _intro = make<LevelIntro>(*_container, std::move(callback));
  if (!SetupMap::SHOW_LEVEL_INTRO || !Context::assetsManager().getClip("LevelIntro")) return _intro->slide();
  int number = chooseIntro();
  if (number >= 1 && number <= LevelIntro::NUMBERS)
    _intro->play(number);
  else
    _intro->complete();
}

void Game::onEndGame() {
  _container->visible(false);  // the next board comes with its intro, too
  removeBoard();
}

void Game::removeBoard() {
  disposeView(_intro);
  disposeView(_bottomLayer);
  disposeView(_topLayer);
  disposeView(_jellyLayer);
  disposeView(_board);
  disposeView(_frame);
}

void Game::onPauseGame(const GameEvent& event) {
  if (_board && event.lockBoard) _board->inputSystem->disabled = true;
}

void Game::onResumeGame() {
  if (_board) _board->inputSystem->disabled = !_board->playing || _board->endingSystem->endingInitiated;
}

void Game::onScoreUpdate(const ScoreEvent& event) {
  bool isLarge = event.boss || event.taskType == ScoreEvent::SCORE_MATCH_4.name ||
                 event.taskType == ScoreEvent::SCORE_MATCH_5.name ||
                 event.taskType == ScoreEvent::SCORE_MATCH_TL.name;
  showScore(event, {.isLarge = isLarge, .colour = scoreColour(event), .riseTime = event.boss ? 1 : 0.6});
}

void Game::onTScoreShow(const ScoreEvent& event) {
  showScore(event, {.isLarge = true, .rise = event.animateHigher ? 70.0 : 30.0, .riseTime = 0.7});
}

// Of two scores in the same place the smaller one goes.
bool Game::makesRoom(const ScoreEvent& event) {
  for (const auto& child : children()) {
    auto text = dynamic_cast<TextField*>(child.get());
    if (!text || text->x != event.pos->x || text->y != event.pos->y) continue;
    if (leadingNumber(text->text()).value_or(0) > event.score) return false;
    text->dispose();
    break;
  }
  return true;
}

void Game::showScore(const ScoreEvent& event, const ScoreLook& look) {
  if (!event.pos || !makesRoom(event)) return;
  core::TextStyle style = LayoutManager::askStyle("GameScreen.txtScore");
  if (look.isLarge) style.width *= 2, style.height *= 2, style.size *= 2;
  if (look.colour) style.color = *look.colour;
  auto text = add(core::DisplayUtil::createTextFieldFromStyle(style));
  text->text(std::to_string(event.score));
  AlignUtil::pivotCenter(*text, false);
  text->x = event.pos->x, text->y = event.pos->y;
  text->scaleX = text->scaleY = 0;

  constexpr double overlap = 0.1;
  Tweens& tweens = machine().tweens;
  auto life = std::make_shared<Sequence>(tweens, *text);
  life->then(*text, 0.3, {{&text->scaleX, 1}, {&text->scaleY, 1}});
  life->then(tweens.to(*text, look.riseTime, {{&text->y, -look.rise, true}}), -overlap);
  life->then(tweens.to(*text, 0.3, {{&text->alpha, 0}}), -overlap);
  life->call({*text, [text = text.get()] { text->dispose(); }});
  life->play();
}

}  // namespace game
