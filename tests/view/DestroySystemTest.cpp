#include "view/game/systems/DestroySystem.h"

#include <map>

#include "controller/Context.h"
#include "core/managers/SoundsManager.h"
#include "events/IBoosterEvent.h"
#include "platform/audio/Sound.h"
#include "tests/support/GameWorld.h"
#include "view/game/elements/VDoll.h"
#include "view/game/systems/BoardUtils.h"

using namespace game;
using namespace platform;

namespace {

struct DestroySystemTest : GameWorld {
  DestroySystemTest() {
    root().on(IBoosterEvent::GENERATE_PETAL, {root(), [this](const IBoosterEvent& event) {
                                                auto place = places.find(event.gem.get());
                                                if (place != places.end()) picture[place->second] = 'x';
                                              }});
  }

  // Colours 5 and 6 in turns, but for two pieces side by side in the middle.
  void playWith(const std::string& left, const std::string& right, Value settings = Value::map()) {
    std::string codes;
    for (int row = 0; row < 5; ++row)
      for (int column = 0; column < 6; ++column) {
        if (column || row) codes += column ? " " : ",";
        codes += row == 2 && column == 2   ? left
                 : row == 2 && column == 3 ? right
                 : (row + column) % 2      ? "6"
                                           : "5";
      }
    settings.set("colors", 6), settings.set("moves", 20);
    play({.board = codes, .settings = settings});
    places.clear();
    for (auto [row, column] : slotsOf(board().gemsMatrix)) places[&gem(row, column)] = at(row, column);
    picture = "......,......,......,......,......";
  }
  static size_t at(int row, int column) { return size_t(row * 7 + column); }
  void destroy(const HitGems& hit) { board().boardUtils->dispatchBoardEvent(BoardEvent::REMOVE_GEMS, hit); }
  GemPtr middle() { return board().gemsMatrix.get(2, 2); }

  std::string picture;  // x: where the piece stood that was hit; b: a bomb that will still go off
  std::map<const Gem*, size_t> places;
};

}  // namespace

TEST_F(DestroySystemTest, SwappedSpecialPiecesBlowTogether) {
  core::SoundsManager& sounds = Context::soundsManager();
  auto blasts = {"stripeBlow", "wrappedBlow", "doubleWrappedBlow", "yellowBlow", "colorBlow"};
  for (const char* blast : blasts) sounds.loadSound(blast, std::make_shared<Sound>());
  struct {
    const char *first, *second, *picture;
    double time = 0.65;
  } cases[] = {
      {"_4", "_4", "......,xxxxxx,xxxxxx,xxxxxx,......"},
      {"|1", "|1", ".xxx..,.xxx..,.xxx..,.xxx..,.xxx.."},
      {"_4", "|1", "..x...,..x...,xxxxxx,..x...,..x..."},
      {"+3", "_4", "......,xxxx..,xxxxxx,xxxx..,......"},
      {"|1", "+3", "..x...,.xxx..,.xxx..,.xxx..,.xxx.."},
      {"_4", "+2", "x...x.,.x.x..,xxxxxx,.x.x..,x...x."},
      {"+2", "|1", "x.x.x.,.xxx..,..xx..,.xxx..,x.x.x."},
      {"+2", "+2", "x.x.x.,.xxx..,xxxxxx,.xxx..,x.x.x."},
      {"+5", "+5", "xxxxxx,xxxxxx,xxxxxx,xxxxxx,xxxxxx", 1},
      {"+5", "_4", "......,......,..xb..,......,......"},
      {"+5", "|1", "......,......,..xb..,......,......"},
      {"+5", "+3", "......,......,..xb..,......,......"},
      {"+5", "+2", "......,......,..xb..,......,......"},
      {"+3", "+3", "xxxxx.,xxxxx.,xxbxx.,xxxxx.,xxxxx."},
      {"+2", "+3", "x...x.,.x.x..,..b...,.x.x..,x...x."},
      {"+3", "+2", "......,.xxx..,.xbx..,.xxx..,......"},
      {"+5", "6", ".x.x.x,x.x.x.,.xxx.x,x.x.x.,.x.x.x"},
  };
  for (const auto& test : cases) {
    playWith(test.second, test.first);
    std::swap(places[&gem(2, 2)], places[&gem(2, 3)]);
    swap({2, 3}, {2, 2});
    seconds(test.time);
    EXPECT_TRUE(std::ranges::any_of(blasts, [&](const char* blast) { return sounds.isPlaying(blast); }))
        << test.first << " onto " << test.second << " is silent";
    sounds.stopAllSounds();
    for (auto [row, column] : slotsOf(board().gemsMatrix))
      if (const GemPtr& gem = board().gemsMatrix.get(row, column); gem && gem->exploding())
        picture[at(row, column)] = 'b';
    EXPECT_EQ(picture, test.picture) << test.first << " onto " << test.second;
  }
}

// The piece in the middle is hit; the one beside it may be set off.
TEST_F(DestroySystemTest, SpecialPiecesBlowWhenTheyAreHit) {
  struct {
    const char *hit, *beside, *picture;
  } cases[] = {
      {"_4", "6", "......,......,xxxxxx,......,......"},
      {"|1", "6", "..x...,..x...,..x...,..x...,..x..."},
      {"+3", "6", "......,.xxx..,.xxx..,.xxx..,......"},
      {"+2", "6", "x...x.,.x.x..,..x...,.x.x..,x...x."},
      {"_4/", "6", "......,......,..x...,......,......"},
      {"_4", "k2:4", "......,......,xxx.xx,......,......"},
      {"_4", "|1", "...x..,...x..,xxxxxx,...x..,...x.."},
      {"|1", "_4", "..x...,..x...,..x...,..x...,..x..."},
      {"6", "_4", "......,......,..x...,......,......"},
  };
  for (const auto& test : cases) {
    playWith(test.hit, test.beside);
    destroy({.gems = {middle()}});
    seconds(0.65);
    EXPECT_EQ(picture, test.picture) << test.hit << " beside " << test.beside;
  }
}

TEST_F(DestroySystemTest, LadybugsCountWhateverTheySatUnder) {
  int freed = 0;
  root().on(ScoreEvent::SCORE_REMOVE_LADYBUG, {root(), [&] { ++freed; }});
  for (const char* code : {"5u", "B5u", "?5u", "su"}) {
    freed = 0;
    playWith(code, "6");
    destroy({.gems = {middle()}});
    seconds(0.65);
    EXPECT_EQ(freed, 1) << code;
  }
  freed = 0;
  playWith("+3", "+3u");
  swap({2, 3}, {2, 2});
  seconds(0.65);
  EXPECT_EQ(freed, 1) << "another bomb takes its slot";
  playWith("L", "6");
  std::dynamic_pointer_cast<VDoll>(middle())->originalGem->downstate(Gem::LADYBUG_OVER);
  board().boardUtils->dispatchBoardEvent(BoardEvent::SMASH_GEM, {middle()});
  EXPECT_EQ(freed, 2) << "the mallet takes the doll above it";
}

TEST_F(DestroySystemTest, CoversTakeHits) {
  enum By { match, blast, dragon, smash };
  struct {
    Gem::Kind cover;
    By by;
    const char* left;
  } cases[] = {
      {"doubleLocked", match, "locked"}, {"locked", match, "bare"},   {"iced", blast, "bare"},
      {"sack", match, "bare"},           {"spit", match, "bare"},     {"dirty", match, "gone"},
      {"snowball", match, "snowball"},   {"snowball", blast, "gone"}, {"snowball", dragon, "bare"},
      {"doubleLocked", smash, "gone"},
  };
  for (const auto& test : cases) {
    playWith("5", "6");
    GemPtr gem = middle();
    gem->state(test.cover);
    gem->destroyedByBooster = test.by == blast;
    if (test.by == smash)
      board().boardUtils->dispatchBoardEvent(BoardEvent::SMASH_GEM, {gem});
    else
      destroy({.gems = {gem}, .removedByDragon = test.by == dragon});
    std::string left = gem->removed() ? "gone" : gem->state().empty() ? "bare" : gem->state();
    EXPECT_EQ(left, test.left) << test.cover << " by " << test.by;
  }
  playWith("?5", "6");
  GemPtr ball = middle();
  for (int i = 0; i < 2; ++i) board().boardUtils->dispatchBoardEvent(BoardEvent::SMASH_GEM, {ball});
  EXPECT_NE(middle(), ball) << "struck twice, it breaks once";
}
