// Levels as players get them: started by the whole program, with all their pictures, then played by touches
// on the real board.
#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <ctime>

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "core/managers/ScreensManager.h"
#include "model/GameModel.h"
#include "platform/assets/TextureFill.h"
#include "platform/base/Log.h"
#include "tests/support/LevelWorld.h"
#include "tests/support/StartWorld.h"

using namespace game;

namespace {

double milliseconds() { return double(std::clock()) * 1000 / CLOCKS_PER_SEC; }
double megabytes(size_t bytes) { return double(bytes) / 1e6; }

// Knows how many bytes the textures take that are held.
struct Measuring : platform::CountingRenderer {
  std::shared_ptr<platform::Texture> texture(int width, int height, platform::Texture::Kind kind,
                                             const void* pixels) override {
    auto made = CountingRenderer::texture(width, height, kind, pixels);
    if (made) all.push_back(made);
    return made;
  }
  size_t bytes() {
    size_t sum = 0;
    for (const auto& held : all)
      if (auto texture = held.lock())
        sum += size_t(texture->width) * size_t(texture->height) *
               (texture->kind == platform::Texture::Kind::colour ? 4 : 1);
    return sum;
  }
  std::vector<std::weak_ptr<platform::Texture>> all;
};

class Starts : public StartWorld {
 public:
  void run() {
    constexpr double limit = 1000 / 60.0;
    platform::machine().renderer = &_measuring;
    platform::TextureFill::unpacksAtlases = true;
    std::vector<int> stars(96, 3);
    userData.set("levelStars", platform::give(stars));
    start();
    waitFor("startScreen");
    seconds(10);
    size_t most = 0, first = 0, last = 0;
    int late = 0;
    for (int level = 1; level <= 40; ++level) {
      int slow = startLevel(level, limit);
      late = std::max(late, slow);
      most = std::max(most, _measuring.bytes());
      Context::gameModel().endGame(GameModel::END_EXIT);
      seconds(5);
      last = _measuring.bytes();
      if (level == 5) first = last;
    }
    std::printf("textures in a level: %.0f MB (at most 140)\n", megabytes(most));
    std::printf("frames above 16.7 ms from the game screen to the first move: %d (at most 2)\n", late);
    std::printf("textures after 5 and after 40 levels: %.1f and %.1f MB (the same)\n", megabytes(first),
                megabytes(last));
    TearDown();
  }

 private:
  void TestBody() override {}

  Measuring _measuring;
  int startLevel(int level, double limit) {
    platform::Value what = platform::Value::map({{"level", level}, {"boosters", platform::Value::list()}});
    Context::root().send(core::ScreenEvent::CHANGE_SCREEN,
                         {.screenName = GameApp::GAME_SCREEN, .initObj = what});
    waitFor([] { return Context::gameModel().started(); });
    int late = 0;
    waitFor([&, before = milliseconds()]() mutable {
      draw();
      double now = milliseconds();
      late += now - std::exchange(before, now) > limit;
      return Context::gameModel().playing;
    });
    return late;
  }
};

class Moves : public LevelWorld {
 public:
  void run() {
    int moves = 0;
    double begin = milliseconds();
    for (int level = 1; level <= 90; ++level) moves += playToEnd(level, LevelPlayer(1, 0.5)).moves;
    std::printf("moves a second on real levels: %.0f (at least 2,000)\n",
                moves * 1000 / (milliseconds() - begin));
    mayLog("");  // there is no map to return to
    TearDown();
  }

 private:
  void TestBody() override {}
};

}  // namespace

int main() {
  Starts().run();
  Moves().run();
}
