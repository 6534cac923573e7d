// Plays a full board by touches, with its cascades, without a window and without art.
#include <algorithm>
#include <cstdio>
#include <ctime>

#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "controller/GameApp.h"
#include "controller/SetupMap.h"
#include "model/GameModel.h"
#include "model/LevelsModel.h"
#include "model/UserModel.h"
#include "platform/Machine.h"
#include "platform/audio/Audio.h"
#include "platform/display/Engine.h"
#include "platform/render/CountingRenderer.h"
#include "platform/storage/MemoryFiles.h"
#include "platform/storage/Secrets.h"
#include "view/game/Game.h"
#include "view/game/systems/BoardUtils.h"
#include "view/game/systems/InputSystem.h"

using namespace game;
using namespace platform;

namespace {

constexpr double FRAME = 1 / 60.0;

// Comes to life without loading anything.
struct QuietApp : GameApp {
  using GameApp::GameApp;
  void startLoading() override {}
};

std::shared_ptr<WindowStage> stage;

void frame() {
  stage->poll(FRAME);
  stage->frame(FRAME);
  releaseKept();
}

std::shared_ptr<Game> startLevel() {
  std::string row = "o o o o o o o o o", layout = row;
  for (int i = 1; i < 9; ++i) layout += "," + row;
  Value goal = Value::map({{"taskType", "collectItems"}, {"target", 1}, {"amount", 1'000'000}});
  Value settings = Value::map({{"colors", 5}, {"moves", 1'000'000}, {"tasks", Value::list({goal})}});
  Context::levelsModel().loadLevels(
      Value::list({Value::list({1, "tasks", Value::list({20, 60}), settings, layout})}));
  auto view = Context::root().add(make<Game>());
  Context::gameModel().startGame(1);
  view->playIntro({});
  for (int i = 0; i < 60; ++i) frame();
  Context::gameModel().playing = true;
  Context::dispatcher()->send(GameEvent::GAME_STARTED);
  return view;
}

using Swap = std::array<Slot, 2>;

std::vector<Swap> swapsOf(const Board& board) {
  std::vector<Swap> swaps;
  auto makesLine = [](Slot at, const Grid<GemPtr>& grid) {
    return std::ranges::any_of(LINES_OF_THREE, [&](const auto& line) {
      return BoardUtils::instance->sameGem(at.row, at.column, line, &grid);
    });
  };
  Grid<GemPtr> grid = board.gemsMatrix;
  for (Slot from : slotsOf(board.gemsMatrix))
    for (Slot to : {Slot{from.row, from.column + 1}, Slot{from.row + 1, from.column}}) {
      GemPtr first = grid.get(from.row, from.column), second = grid.get(to.row, to.column);
      if (!first || !second) continue;
      grid.set(from.row, from.column, second), grid.set(to.row, to.column, first);
      if (makesLine(from, grid) || makesLine(to, grid)) swaps.push_back({from, to});
      grid.set(from.row, from.column, first), grid.set(to.row, to.column, second);
    }
  return swaps;
}

void touch(const Board& board, Slot slot, Pointer::Phase phase) {
  Point middle{(slot.column + 0.5) * Gem::GEM_SLOT_SIZE.x, (slot.row + 0.5) * Gem::GEM_SLOT_SIZE.y};
  stage->pointer({phase, 0, board.toStage(middle)});
  frame();
}

}  // namespace

int main() {
  CountingRenderer renderer;
  Window window;
  window.resize({768, 1024});
  MemoryFiles files;
  Secrets secrets;
  Audio audio(machine().clock);
  machine().window = &window;
  machine().renderer = &renderer;
  machine().files = &files;
  machine().secrets = &secrets;
  machine().audio = &audio;
  SetupMap::DEBUG_RIG_SYSTEM = false;
  Context::registerEnvironment(Context::MOBILE_ENVIRONMENT);
  stage = make<WindowStage>();
  auto engine = make<Engine>(*stage, Viewport{0, 0, 768, 1024},
                             []() -> std::shared_ptr<Container> { return make<QuietApp>(*stage); });
  engine->start();
  frame();
  Context::registerCallsMap(make<CallsMap>());
  Context::userModel().loadUserData({});
  auto view = startLevel();
  Board& board = *view->board();

  constexpr int together = 500;
  double best = 0;
  for (int round = 0; round < 5; ++round) {
    std::clock_t start = std::clock();
    int moves = 0, frames = 0;
    while (moves < together) {
      std::vector<Swap> swaps = swapsOf(board);
      if (!swaps.empty()) {
        auto [from, to] = swaps[size_t(machine().random() * double(swaps.size()))];
        touch(board, from, Pointer::Phase::began);
        touch(board, to, Pointer::Phase::moved);
        touch(board, to, Pointer::Phase::ended);
        ++moves;
      }
      for (int i = 0; i < 12 || board.engineRunning() || board.inputSystem->locked; ++i, ++frames) frame();
    }
    double seconds = double(std::clock() - start) / CLOCKS_PER_SEC;
    best = std::max(best, moves / seconds);
    std::printf("%d frames a move, %.2f us a frame\n", frames / moves, seconds * 1e6 / frames);
  }
  std::printf("a full board: %.0f moves a second (at least 500)\n", best);
}
