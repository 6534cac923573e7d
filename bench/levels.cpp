// Plays the levels of the default pack and tells how they go, one line a level, and how fast that was:
//   bench-levels [games of each] [first level] [last level] [attention in percent] [seed]
#include <cstdio>
#include <cstdlib>
#include <ctime>

#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "model/LevelsModel.h"
#include "tests/support/LevelWorld.h"

using namespace game;

namespace {

class Levels : public LevelWorld {
 public:
  void play(int level, int games, double attention, int seed);
  int moves = 0;

 private:
  void TestBody() override {}
};

void Levels::play(int level, int games, double attention, int seed) {
  int won = 0, starless = 0, stars = 0, left = 0;
  double score = 0;
  for (int i = 0; i < games; ++i) {
    platform::machine().random.seed(uint64_t(seed + i));
    Result result = playToEnd(level, LevelPlayer(uint64_t(seed + i), attention));
    moves += result.moves;
    if (!result.won) continue;
    ++won, stars += result.stars, left += result.left, starless += result.stars == 0;
    score += result.score;
  }
  double wins = std::max(won, 1);
  std::printf("level %5d: won %3.0f %%, moves left %4.1f, stars %.1f, score %6.0f, below the first star %d\n",
              level, 100.0 * won / games, left / wins, stars / wins, score / wins, starless);
  std::fflush(stdout);
}

}  // namespace

int main(int count, char** arguments) {
  auto option = [&](int i, int usual) { return i < count ? std::atoi(arguments[i]) : usual; };
  Levels levels;
  SetupMap::ACTIVE_RIG_SYSTEM = false;  // the pack has no tables for it
  std::clock_t start = std::clock();
  const LevelsModel& model = Context::levelsModel();
  for (const auto* table : {&model.levels(), &model.tlevels(), &model.qlevels()})
    for (const auto& [number, level] : *table)
      if (number >= option(2, 1) && number <= option(3, 99999))
        levels.play(number, option(1, 20), option(4, 50) / 100.0, option(5, 1));
  std::printf("%d moves, %.0f a second\n", levels.moves,
              levels.moves / (double(std::clock() - start) / CLOCKS_PER_SEC));
}
