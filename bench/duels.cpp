// Plays tournament levels as others would, and writes what they did to a file of recorded games:
//   bench-duels pack/data/games.json
// The pack's players meet these as their first opponents.
#include <cstdio>

#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "model/GameModel.h"
#include "model/ProfileModel.h"
#include "model/TournamentSystem.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "tests/support/LevelWorld.h"

using namespace game;
using namespace platform;

namespace {

struct Opponent {
  int record, level;
  double attention;  // as LevelPlayer's
  double thought;    // seconds before a move
};
// Beginners meet 731, 729 and 725, in this order.
constexpr Opponent opponents[] = {
    {731, 5001, 0, 7},   {729, 5002, 0.1, 6}, {725, 5003, 0.3, 5},   {701, 5001, 0.2, 5},
    {702, 5001, 0.5, 4}, {703, 5001, 0.8, 3}, {704, 5002, 0.2, 5.5}, {705, 5002, 0.5, 4},
    {706, 5002, 0.8, 3}, {707, 5003, 0.2, 5}, {708, 5003, 0.5, 3.5}, {709, 5003, 0.9, 3},
    {710, 5004, 0.3, 5}, {711, 5004, 0.5, 4}, {712, 5004, 0.8, 3},   {713, 5005, 0.3, 5},
    {714, 5005, 0.5, 4}, {715, 5005, 0.8, 3}, {716, 5006, 0.3, 5},   {717, 5006, 0.5, 4},
    {718, 5006, 0.9, 3}, {719, 5007, 0.3, 5}, {720, 5007, 0.5, 4},   {721, 5007, 0.8, 3},
    {722, 5008, 0.3, 5}, {723, 5008, 0.5, 4}, {724, 5008, 0.9, 3},
};

class Duels : public LevelWorld {
 public:
  using LevelWorld::TearDown;
  Duels() {
    mayLog("");  // there is no map to return to
    Context::profileModel().loadProfile({});
  }
  Value record(const Opponent& opponent);

 private:
  void TestBody() override {}
  void onTurn() override { seconds(_thought * (0.5 + machine().random())); }
  Value tryGame(const Opponent& opponent, uint64_t seed);

  double _thought = 0;
};

Value Duels::tryGame(const Opponent& opponent, uint64_t seed) {
  TournamentSystem& tourney = Context::tourneySystem();
  machine().random.seed(seed);
  _thought = opponent.thought;
  tourney.playingNowTGame = false;
  tourney.beginTournamentGame();
  play(opponent.level);
  tourney.beginSession();
  server.takeQuestions();
  playToEnd(LevelPlayer(seed, opponent.attention));
  seconds(5);
  for (const auto& question : server.takeQuestions())
    if (question.name == "/storeGame" && question.arguments["is_winner"] == "1")
      if (auto game = parseJson(question.arguments["data"].text())) return *game;
  return {};
}

Value Duels::record(const Opponent& opponent) {
  for (uint64_t seed = uint64_t(opponent.record);; seed += 1000) {
    Value game = tryGame(opponent, seed);
    if (!game["data"].size()) continue;
    game.set("recordId", opponent.record);
    std::printf("%d: level %d, %d seconds, %zu actions\n", opponent.record, opponent.level,
                game["gameTime"].whole() / 1000, game["data"].size());
    std::fflush(stdout);
    return game;
  }
}

}  // namespace

int main(int count, char** words) {
  if (count != 2) return std::puts("bench-duels FILE"), 1;
  Duels duels;
  SetupMap::ACTIVE_RIG_SYSTEM = false;
  SetupMap::RECORDING_GAME = SetupMap::SEND_T_GAMEPLAY = true;
  std::string text = "[\n";
  for (const Opponent& opponent : opponents)
    text += (text.size() > 2 ? ",\n" : "") + writeJson(duels.record(opponent));
  duels.TearDown();
  std::FILE* file = std::fopen(words[1], "w");
  if (!file) return std::perror(words[1]), 1;
  std::fputs((text + "\n]\n").c_str(), file);
  return std::fclose(file);
}
