#include "view/bars/DuelBars.h"

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LayoutManager.h"
#include "core/utils/AlignUtil.h"
#include "model/GameModel.h"
#include "platform/Machine.h"
#include "platform/display/Filter.h"
#include "util/TallStage.h"
#include "view/bars/BotTasksBar.h"
#include "view/bars/MovesLeftBar.h"
#include "view/bars/ScoreBar.h"
#include "view/components/Fireworks.h"
#include "view/components/GameUserAvatar.h"
#include "view/components/TournamentTimer.h"

using namespace platform;

namespace game {
namespace {

constexpr double LARGER = 1.15;  // on tall phones
constexpr Point CORNER{16, 12};  // of the stage, from which they grow
constexpr Point GLOW_MARGIN{10, 10}, FIREWORKS{50, -30}, SKY{250, 190};

}  // namespace

void DuelBars::made() {
  Owner::made();
  core::AssetsManager& assets = Context::assetsManager();
  auto place = [this](const char* player, const char* bot) { return _isBot ? bot : player; };
  _board = add(make<Image>(assets.getTexture(place("bars/tasksBackgroundT", "bars/tasksBackgroundTBot"))),
               place("tasksPlayerBgT", "tasksBotBgT"));
  add(make<GameUserAvatar>(_isBot), place("avatarPlayerT", "avatarBotT"));
  add(make<MovesLeftBar>(_isBot), place("movesLeftBarPlayerT", "movesLeftBarBotT"));
  _score = add(make<ScoreBar>(_isBot), place("scoreBarPlayerT", "scoreBarBotT"));
  _tasks = add(_isBot ? make<BotTasksBar>() : make<TasksBar>(), place("tasksBarPlayerT", "tasksBarBotT"));
  if (TallStage::is()) enlarge();
  if (!_isBot) add(make<Image>(assets.getTexture("tournamentVS")), "titleVS");
  auto timer = add(make<TournamentTimer>(_isBot), place("playerTimer", "botTimer"));
  if (Context::isMobile())  // it stands by the board, which is in the middle of any stage
    timer->y += (core::AlignUtil::STAGE_HEIGHT - core::LayoutManager::getDefaultLayoutSize(false).y) / 2 -
                TallStage::margin();

  Dispatcher& root = *Context::dispatcher();
  if (_isBot) root.on<&DuelBars::grayOut>(GameEvent::BEGIN_T_UI_GRAYOUT_BOT, *this);
  root.on<&DuelBars::onLevelEnd>(GameEvent::BEGIN_T_UI_LEVEL_END_ANIMATION, *this);
}

template <class T>
std::shared_ptr<T> DuelBars::add(std::shared_ptr<T> bar, const char* place) {
  _screen.add(bar);
  bar->name = place;
  core::LayoutManager::apply(*bar, std::string("GameScreen.") + place);
  if (Context::isMobile()) bar->y += TallStage::margin();
  _all.push_back(bar);
  return bar;
}

void DuelBars::enlarge() {
  Point corner{_isBot ? core::AlignUtil::STAGE_WIDTH - CORNER.x : CORNER.x, CORNER.y + TallStage::margin()};
  for (const auto& bar : _all) {
    bar->x = corner.x + (bar->x - corner.x) * LARGER, bar->y = corner.y + (bar->y - corner.y) * LARGER;
    bar->scaleX *= LARGER, bar->scaleY *= LARGER;
  }
}

void DuelBars::onDispose() {
  for (const auto& bar : _all) bar->dispose();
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
  _screen.add(glow, _screen.indexOf(*_board));
  machine().tweens.from(*glow, 0.67, {{&glow->alpha, 0}});
  auto fireworks = _screen.add(make<Fireworks>(SKY.x, SKY.y));
  fireworks->x = _board->x + FIREWORKS.x, fireworks->y = _board->y + FIREWORKS.y;
  _all.insert(_all.end(), {glow, fireworks});
}

}  // namespace game
