// Plays levels as they stand in pack/data/levels, on the real board, and tells how they go and what is dull:
//   bench-levels FIRST [LAST] [GAMES of each] [tune]
// "won" is the usual player's share of games, with a careless and a keen one's behind it; "close" are the
// games that lacked one or two moves; "helped" is the careless player who has lost the level often enough for
// the difficulty steering. With "tune", levels that tell their aim ("wins 70", or "wins 97 85"
// when the careless player has one, too) get the moves that lead to it, and the score that a third of the won
// games reach: both are written into the level's text.
#include <cstdio>
#include <cstdlib>
#include <map>
#include <regex>

#include "controller/Context.h"
#include "controller/GameData.h"
#include "core/managers/StorageManager.h"
#include "model/GameModel.h"
#include "model/LevelsModel.h"
#include "model/UserModel.h"
#include "pack/tool/data/Levels.h"
#include "pack/tool/data/Tables.h"
#include "platform/base/Log.h"
#include "tests/support/LevelWorld.h"

using namespace game;

namespace {

constexpr int plenty = 80;  // moves: enough to reach the goals
constexpr double careless = 0.1, usual = 0.5, keen = 1;
constexpr int mostLeft = 4;        // moves: each means more waiting at the end
constexpr int concession = 10;     // percent of wins, for that
constexpr double grandFinale = 2;  // seconds: its clip isn't loaded here
constexpr int manyLosses = 6;      // from then on the steering helps each time

template <class T>
T median(std::vector<T> values) {
  std::ranges::sort(values);
  return values.empty() ? T() : values[values.size() / 2];
}

// What was seen in some games of a level.
struct Games {
  std::vector<int> needed;  // moves until the goals were reached, by game
  double turns = 0, swaps = 0, matches = 0, blasts = 0, shuffles = 0;
  std::map<std::string, int> last;  // games in which this goal was the last

  int left(int moves) const {  // by a usual win
    std::vector<int> rests;
    for (int n : needed)
      if (n <= moves) rests.push_back(moves - n);
    return median(std::move(rests));
  }
  double wonIn(int moves) const {  // percent
    return 100.0 * double(std::ranges::count_if(needed, [&](int n) { return n <= moves; })) /
           double(needed.size());
  }
};

class Levels : public LevelWorld {
 public:
  using LevelWorld::TearDown;
  Levels();
  void measure(const Level& level, int games, bool tunes);

 private:
  void TestBody() override {}
  void onTurn() override { ++_seen.turns, _seen.swaps += double(LevelPlayer::swaps(board()).size()); }
  void onStable();
  Result playGame(int level, int seed, double attention);
  Games playFreely(int level, int games, double attention);
  double helped(int level, int moves, int games);
  std::vector<int> scores(int level, int moves, int games);
  void onMatching();

  Games _seen;
  std::vector<int> _left;        // moves that won games had over
  std::vector<double> _finales;  // seconds from their last goal to their end
  double _wonAt = 0;             // 0: not yet
  int _lost = 0;                 // games of this level, before
  bool _free = false;            // the game ends with its goals, whatever moves are left
  std::vector<bool> _done;       // by goal, when the board stood still last
};

Levels::Levels() {
  mayLog("");  // there is no map to return to
  auto on = [&](const auto& type, auto act) { Context::dispatcher()->on(type, {root(), act}); };
  on(GameEvent::START_GAME,
     [this](const GameEvent& start) { Context::userModel().user()->levelFails[start.level - 1] = _lost; });
  on(GameEvent::BOARD_STABLE, [this] { onStable(); });
  on(GameEvent::TRYING_MATCH, [this] { onMatching(); });
  on(ScoreEvent::SCORE_MATCH_3, [this] { ++_seen.matches; });
  for (const auto* type :
       {&ScoreEvent::SCORE_MATCH_4, &ScoreEvent::SCORE_MATCH_TL, &ScoreEvent::SCORE_MATCH_5})
    on(*type, [this] { ++_seen.matches, ++_seen.blasts; });
}

void Levels::onStable() {
  GameModel& model = Context::gameModel();
  if (!_free) return;
  bool over = model.isWon();
  for (size_t i = 0; i < model.tasks().size(); ++i) {
    const TaskVO& task = *model.tasks()[i];
    _seen.last[task.taskType + (task.target ? " " + std::to_string(task.target) : "")] += over && !_done[i];
    _done[i] = task.done();
  }
  if (!over) {
    _seen.shuffles += LevelPlayer::swaps(board()).empty();
    return;
  }
  _seen.needed.push_back(plenty - model.movesLeft());
  _free = false;
  model.movesLeft(0);
}

void Levels::onMatching() {
  if (_wonAt == 0 && Context::gameModel().isWon()) _wonAt = platform::machine().tweens.now();
}

LevelWorld::Result Levels::playGame(int level, int seed, double attention) {
  auto& storage = Context::storageManager();
  platform::Value calls = storage.data()["users"][storage.activeUser()]["callsQueue"];
  calls.clear();  // no server takes them: they would pile up
  platform::machine().random.seed(uint64_t(seed));
  return playToEnd(level, LevelPlayer(uint64_t(seed), attention));
}

Games Levels::playFreely(int level, int games, double attention) {
  _seen = {};
  Context::levelsModel().getLevel(level)->moves = plenty;
  for (int i = 1; i <= games; ++i) {
    _done.assign(4, false);
    _free = true;
    playGame(level, i, attention);
    if (std::exchange(_free, false)) _seen.needed.push_back(plenty + 1);
  }
  return _seen;
}

// Percent of wins with so many moves. The moves that a player gets after losses come on top of them.
double Levels::helped(int level, int moves, int games) {
  Context::levelsModel().getLevel(level)->moves = moves;
  _lost = manyLosses;
  int won = 0;
  for (int i = 1; i <= games; ++i) won += playGame(level, i, careless).won;
  _lost = 0;
  return 100.0 * won / games;
}

// Of the games that the usual player wins, rising. Tells also how long their ends take.
std::vector<int> Levels::scores(int level, int moves, int games) {
  std::vector<int> scores;
  _left.clear(), _finales.clear();
  Context::levelsModel().getLevel(level)->moves = moves;
  for (int i = 1; i <= games; ++i) {
    _wonAt = 0;
    Result game = playGame(level, 1000 + i, usual);
    if (!game.won) continue;
    scores.push_back(game.score);
    _left.push_back(game.left);
    _finales.push_back(platform::machine().tweens.now() - _wonAt + (game.left ? grandFinale : 0));
  }
  std::ranges::sort(scores);
  return scores;
}

void write(const Level& level, int moves, int score) {
  Path file = Path(LEVELS).parent_path() / level.file;
  std::string text = *readFile(file);
  size_t begin = text.find("level " + std::to_string(level.number) + " " + level.mode),
         end = text.find("\nboard", begin);
  std::string head = text.substr(begin, end - begin);
  head = std::regex_replace(head, std::regex("\nmoves .*"), "\nmoves " + std::to_string(moves));
  head = std::regex_replace(head, std::regex("\nscore .*"), "\nscore " + std::to_string(score));
  if (auto done = writeFile(file, text.replace(begin, end - begin, head)); !done)
    std::puts(done.error().c_str());
}

void Levels::measure(const Level& level, int games, bool tunes) {
  int moves = level.settings["moves"].whole(), score = level.settings["score"].whole();
  Context::levelsModel().getLevel(level.number)->score = 1;  // so that every win counts
  Games seen = playFreely(level.number, games, usual), unwary = playFreely(level.number, games, careless);
  tunes &= level.wins > 0;
  if (tunes) {
    for (moves = 1; moves < plenty && seen.wonIn(moves) + seen.wonIn(moves + 1) < 2 * level.wins;) ++moves;
    while (seen.left(moves) > mostLeft && seen.wonIn(moves - 1) > level.wins - concession) --moves;
    while (moves < plenty && unwary.wonIn(moves) < level.carelessWins) ++moves;
  }
  double least = unwary.wonIn(moves);
  double most = playFreely(level.number, games / 2, keen).wonIn(moves);
  bool helps = level.settings["rigEnabled"].whole();
  double lucky = helps ? helped(level.number, moves, games) : least;
  std::vector<int> points = scores(level.number, moves, games / 2);
  if (tunes && !points.empty()) {
    score = (points[points.size() * 2 / 3] + 250) / 500 * 500;
    write(level, moves, score);
  }

  double won = seen.wonIn(moves), close = seen.wonIn(moves + 2) - won;
  double swaps = seen.swaps / seen.turns, matches = seen.matches / seen.turns,
         blasts = 10 * seen.blasts / seen.turns;
  std::printf(
      "%4d  %2d moves  won %3.0f (%.0f to %.0f, helped %.0f)  close %2.0f  swaps %4.1f  matches %.1f  "
      "blasts in ten %.1f  score %d  over %d, ends in %.1f s\n",
      level.number, moves, won, least, most, lucky, close, swaps, matches, blasts, score, median(_left),
      median(_finales));
  auto warn = [](bool when, const std::string& text) {
    if (when) std::printf("      ! %s\n", text.c_str());
  };
  warn(level.wins && std::abs(won - level.wins) > concession, "aim missed: " + std::to_string(level.wins));
  warn(moves > 30, "long");
  warn(seen.wonIn(plenty) < 97, "goals may stay out of reach");
  warn(seen.shuffles > games * 0.2, "often without a move");
  warn(lucky > won, "the steering plays it for players who have lost");
  warn(swaps < 7, "few swaps to choose from");
  warn(matches < 1.8, "hardly a cascade");
  warn(blasts < 1.5, "hardly a blast");
  warn(most < 95 && most - least < 30, "luck decides");
  warn(!points.empty() && points[0] * 100 < score * level.stars[0].whole(), "a win may miss the first star");
  for (const auto& [goal, count] : seen.last) warn(count < games * 0.08, goal + " is never the last goal");
  std::fflush(stdout);
}

}  // namespace

int main(int count, char** words) {
  auto number = [&](int i, int otherwise) { return i < count ? std::atoi(words[i]) : otherwise; };
  Report report;
  std::vector<Level> levels = readLevels(LEVELS, report);
  if (report.finish()) return 1;
  Levels bench;
  GameData::tuneSteering(Tables(Path(LEVELS).parent_path(), report).forBuild(Build::phone));
  platform::Value rows = platform::Value::list();
  for (const Level& level : levels) rows.push(level.row());
  Context::levelsModel().loadLevels(rows);
  for (const Level& level : levels)
    if (level.number >= number(1, 1) && level.number <= number(2, number(1, 99999)))
      bench.measure(level, number(3, 100), count > 4);
  bench.TearDown();
}
