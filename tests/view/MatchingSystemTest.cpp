#include "view/game/systems/MatchingSystem.h"

#include <set>

#include "events/IBoosterEvent.h"
#include "tests/support/GameWorld.h"

using namespace game;
using namespace platform;

namespace {

struct MatchingSystemTest : GameWorld {
  // Pieces of colour 1 where the picture has a letter.
  void playPicture(const std::string& picture) {
    play({.board = "2 3 4 2 3 4,4 2 3 4 2 3,3 4 2 3 4 2,2 3 4 2 3 4,4 2 3 4 2 3",
          .settings = Value::map({{"colors", 4}, {"moves", 20}})});
    for (auto [row, column] : slotsOf(board().gemsMatrix))
      if (picture[size_t(row * 7 + column)] != '.') gem(row, column).color = 1;
  }
};

}  // namespace

// x: taken by one match; o: of the same colour, and left.
TEST_F(MatchingSystemTest, TakesTheLargestShapeFirstThenTheUppermost) {
  std::string taken;
  for (auto* type :
       {&IBoosterEvent::MATCH_3, &IBoosterEvent::MATCH_4, &IBoosterEvent::MATCH_5, &IBoosterEvent::MATCH_TL})
    root().on(*type, {root(), [&, type] { taken = type->name.substr(15); }});
  struct {
    const char *picture, *type;
  } cases[] = {
      {"xxxxxo,......,......,......,......", "match5"},  {"x.....,x.....,x.....,x.....,x.....", "match5"},
      {"xxxo..,x.....,x.....,......,......", "matchTL"}, {"xxx...,..x...,..x...,..o...,......", "matchTL"},
      {"x.....,x.....,xxx...,......,......", "matchTL"}, {"..x...,..x...,xxx...,......,......", "matchTL"},
      {".x....,.x....,xxx...,......,......", "matchTL"}, {"xxx...,.x....,.x....,......,......", "matchTL"},
      {"x.....,xxx...,x.....,......,......", "matchTL"}, {"..x...,xxx...,..x...,......,......", "matchTL"},
      {"xxxx..,......,......,......,......", "match4"},  {"......,.x....,.x....,.x....,.x....", "match4"},
      {".xxx..,......,......,......,......", "match3"},  {"......,......,.....x,.....x,.....x", "match3"},
      {"ooo...,o.....,o.....,......,.xxxxx", "match5"},  {"oooo..,......,x.....,x.....,xxx...", "matchTL"},
      {"o.....,o.....,o.....,......,...xxx", "match3"},  {"......,...xxx,......,ooo...,......", "match3"},
  };
  for (const auto& test : cases) {
    playPicture(test.picture);
    EXPECT_TRUE(board().matchingSystem->tryMatching());
    std::string picture = test.picture;
    for (auto [row, column] : slotsOf(board().gemsMatrix)) {
      const Gem& here = gem(row, column);
      picture[size_t(row * 7 + column)] = here.removed() ? 'x' : here.color == 1 ? 'o' : '.';
    }
    EXPECT_EQ(picture, test.picture);
    EXPECT_EQ(taken, test.type) << test.picture;
  }
}

TEST_F(MatchingSystemTest, SomePiecesOfALongMatchStay) {
  auto take = [this](const std::string& row) {
    play({.board = row});
    for (auto [row, column] : slotsOf(board().gemsMatrix)) gem(row, column).color = gem(0, 0).color;
    EXPECT_TRUE(board().matchingSystem->tryMatching());
    std::multiset<std::string> kinds;
    for (auto [row, column] : slotsOf(board().gemsMatrix))
      kinds.insert(gem(row, column).removed() ? "taken" : gem(row, column).type() + gem(row, column).state());
    return kinds;
  };
  using Kinds = std::multiset<std::string>;
  EXPECT_EQ(take("g g g"), (Kinds{"taken", "goldc", "taken"}));
  EXPECT_EQ(take("1 2/ 3/ 4X"), (Kinds{"taken", "gem", "gem", "gemlocked"}));
  EXPECT_EQ(take("1/ 2/ 3/ 4/"), (Kinds{"taken", "gem", "gem", "gem"})) << "though none can be moved";
  EXPECT_EQ(take("?1 ?2 ?3 ?4").count("gem"), 1);
}
