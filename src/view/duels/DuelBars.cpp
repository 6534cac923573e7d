#include "view/duels/DuelBars.h"

#include <algorithm>

#include "controller/Context.h"
#include "core/events/ScreenEvent.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LayoutManager.h"
#include "core/utils/AlignUtil.h"
#include "model/GameModel.h"
#include "platform/Machine.h"
#include "platform/display/Filter.h"
#include "util/TallStage.h"
#include "util/WideStage.h"
#include "view/duels/BotTasksBar.h"
#include "view/duels/Fireworks.h"
#include "view/duels/ScoreBar.h"
#include "view/duels/TournamentTimer.h"
#include "view/level/GameUserAvatar.h"
#include "view/level/MovesLeftBar.h"

using namespace platform;
using core::AlignUtil;
using core::LayoutManager;

namespace game {
namespace {

constexpr double LARGER = 1.15;  // on tall phones
constexpr Point CORNER{16, 12};  // from the stage's corner; larger bars keep this distance
constexpr double BESIDE_WHEEL = 90, BELOW_BOARD = 96;  // the timer on a wide stage: right of the settings
constexpr Point GLOW_MARGIN{10, 10}, FIREWORKS{50, -30}, SKY{250, 190};

}  // namespace

void DuelBars::made() {
  Owner::made();
  core::AssetsManager& assets = Context::assetsManager();
  auto name = [this](const char* player, const char* bot) { return _isBot ? bot : player; };
  _side = _screen.add(make<Container>());
  _board = add(make<Image>(assets.getTexture(name("bars/tasksBackgroundT", "bars/tasksBackgroundTBot"))),
               name("tasksPlayerBgT", "tasksBotBgT"));
  add(make<MovesLeftBar>(_isBot), name("movesLeftBarPlayerT", "movesLeftBarBotT"));
  _score = add(make<ScoreBar>(_isBot), name("scoreBarPlayerT", "scoreBarBotT"));
  _tasks = add(_isBot ? make<BotTasksBar>() : make<TasksBar>(), name("tasksBarPlayerT", "tasksBarBotT"));
  add(make<GameUserAvatar>(_isBot), name("avatarPlayerT", "avatarBotT"));  // its tip covers the others
  if (!_isBot) _title = _screen.add(make<Image>(assets.getTexture("tournamentVS")));
  _timer = _screen.add(make<TournamentTimer>(_isBot));
  place();

  Dispatcher& root = *Context::dispatcher();
  if (_isBot) root.on<&DuelBars::grayOut>(GameEvent::BEGIN_T_UI_GRAYOUT_BOT, *this);
  root.on<&DuelBars::onLevelEnd>(GameEvent::BEGIN_T_UI_LEVEL_END_ANIMATION, *this);
  root.on<&DuelBars::place>(core::ScreenEvent::RESIZE, *this);
}

template <class T>
std::shared_ptr<T> DuelBars::add(std::shared_ptr<T> bar, const char* place) {
  _side->add(bar);
  bar->name = place;
  LayoutManager::apply(*bar, std::string("GameScreen.") + place);
  return bar;
}

void DuelBars::place() {
  double margin = TallStage::margin(), size = TallStage::is() ? LARGER : 1;
  Point corner{_isBot ? AlignUtil::STAGE_WIDTH - CORNER.x : CORNER.x, CORNER.y};
  AlignUtil::scale(*_side, size);
  double left = WideStage::is() ? WideStage::leftOf(LayoutManager::drawnSize().x) : 0;
  _side->x = left + corner.x * (1 - size), _side->y = margin + corner.y * (1 - size);
  if (_title) LayoutManager::position(*_title, "GameScreen.titleVS", {left, margin});
  LayoutManager::apply(*_timer, _isBot ? "GameScreen.botTimer" : "GameScreen.playerTimer");
  if (WideStage::is())  // beside the settings
    _timer->x = std::max(_timer->x + left, BESIDE_WHEEL), _timer->y = AlignUtil::STAGE_HEIGHT - BELOW_BOARD;
  else  // it stands by the board, which is in the middle of any upright stage
    _timer->y += (AlignUtil::STAGE_HEIGHT - LayoutManager::drawnSize().y) / 2;
}

void DuelBars::onDispose() {
  if (_title) _title->dispose();
  _timer->dispose();
  _side->dispose();
  Owner::onDispose();
}

void DuelBars::onLevelEnd(const GameEvent& event) {
  bool playerWon = event.endType == GameModel::END_SUCCESS;
  if (playerWon == _isBot)
    grayOut();
  else
    celebrate();
}

void DuelBars::grayOut() {
  if (std::exchange(_isGray, true)) return;
  auto filter = std::make_shared<ColourFilter>();
  _board->filter = _tasks->filter = _score->filter = filter;
  auto fade = [this, filter] {
    filter->reset();
    filter->saturation(_saturation);
  };
  machine().tweens.to(*this, 0.3, {{&_saturation, -1}}, {.update = {*this, fade}});
}

// Light behind the board, and fireworks above it.
void DuelBars::celebrate() {
  auto glow = make<Image>(Context::assetsManager().getTexture("panels/tasksGlow"));
  glow->width(_board->width() + 2 * GLOW_MARGIN.x), glow->height(_board->height() + 2 * GLOW_MARGIN.y);
  glow->x = _board->x - GLOW_MARGIN.x, glow->y = _board->y - GLOW_MARGIN.y;
  glow->touchable = false;
  _side->add(glow, 0);
  machine().tweens.from(*glow, 0.67, {{&glow->alpha, 0}});
  auto fireworks = _side->add(make<Fireworks>(SKY.x, SKY.y));
  fireworks->x = _board->x + FIREWORKS.x, fireworks->y = _board->y + FIREWORKS.y;
}

}  // namespace game
