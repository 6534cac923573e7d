// The game data: both forms hold the same, and what would break the game stops the bake.
#include <gtest/gtest.h>

#include <cstdio>
#include <filesystem>
#include <fstream>
#include <iterator>

#include "platform/assets/FileBytes.h"
#include "platform/base/Json.h"
#include "platform/base/Zlib.h"
#include "platform/net/Amf3.h"

namespace platform {
namespace {

using Path = std::filesystem::path;

std::string read(const Path& file) {
  std::ifstream stream(file);
  return {std::istreambuf_iterator<char>(stream), {}};
}

TEST(DataTest, BothFormsHoldTheSame) {
  for (const char* name : {"mobileData", "webData"}) {
    auto json = parseJson(read(Path(ASSETS) / (std::string(name) + ".json")));
    ASSERT_TRUE(json) << json.error();
    std::string packed = read(Path(ASSETS) / (std::string(name) + ".bin"));
    auto bytes = inflate({reinterpret_cast<const uint8_t*>(packed.data()), packed.size()});
    ASSERT_TRUE(bytes) << bytes.error();
    auto binary = readAmf3(*bytes);
    ASSERT_TRUE(binary) << binary.error();
    EXPECT_EQ(*json, *binary);
  }
}

// The pack's own data, with faults put in.
TEST(DataTest, EveryFaultIsNamedWithItsPlace) {
  struct Fault {
    const char *file, *right, *wrong, *said;
  };
  const Fault faults[] = {
      {"levels/map-01-10.txt", "4 2 1 2 1 3 2", "4 2 1 1 1 3 2", "map-01-10.txt:13: three of 1 in a line"},
      {"levels/map-01-10.txt", "1 3 1 1 4 2 3", "1 3 1 1* 4 2 3", "1*: level 1 has only plain pieces"},
      {"levels/map-01-10.txt", "2 3 1 4 4 1 3", "2 3 1 5 4 1 3", "5: the level has fewer colours"},
      {"levels/map-01-10.txt", "- - o o o - -", "- - o o o -", "rows are equally long"},
      {"levels/map-01-10.txt", "o o * o o * o o", "o o * o o y o o", "unknown slot y"},
      {"levels/map-21-30.txt", "A:1 A", "A:1 o", "A:1: fills two by two slots"},
      {"levels/map-21-30.txt", "bossHits 12", "bossHits 12\ngoal collectItems 1 5",
       "other goals need \"tasks\""},
      {"levels/map-21-30.txt", "goal collectCages 2", "goal collectCages 9", "wants 9, the board has 2"},
      {"levels/map-31-40.txt", "moves", "movez", "map-31-40.txt:9: not understood: movez"},
      {"levels/map-41-50.txt", "_4 o o |1", "_ o o |1", "_: this blast needs its colour"},
      {"levels/map-31-40.txt", "k4:2", "k6:2", "k6:2: the level has fewer colours"},
      {"levels/map-41-50.txt", "K)1.2.3.4)", "K)1.2.3.4.5)", "a basket has room for four colours"},
      {"levels/map.tsv", "slice 8\n", "slice 80\n", "map.tsv:11: there is no slice 80"},
      {"levels/duels.txt", "minThreshold", "threshold", "duels.txt:3: not understood: threshold"},
      {"texts/en.tsv", "Still left: %0", "Still left: %1", "tutorial_level1_3_task: its places to fill are"},
      {"tables/CONFIG.json", "\"MAX_LIVES_SLOTS\"", "\"SLOTS\"",
       "CONFIG.MAX_LIVES_SLOTS (number) is missing on the web"},
      {"tables/HELPERS.json", "\"extraMoves\", \"fixed\"", "\"moves\", \"fixed\"",
       "HELPERS.json:1: there is no extraMoves, which levels offer"},
      {"tables/PRODUCTS.json", "\"award\": 250", "\"award\": \"250\"",
       "PRODUCTS.json:4: not understood: the award of pack 102"},
      {"tables/PRODUCTS.json", "\"specialSale\": \"501\"", "\"specialSale\": \"502\"",
       "PRODUCTS.json:6: there is no special_sale 502"},
      {"tables/QUESTS.json", "\"hedgehog\"", "\"mole\"", "QUESTS.json:2: there is no text mole_title"},
      {"layout/map.json", "\"coinsBar\"", "\"coins\"", "MapScreen.coinsBar (place) is missing on the phone"},
      {"layout/lessons.json", "\"birdBubble\"", "\"bird\"", "the layout has no TutorialObjects.birdBubble"},
      {"layout/shop.json", "\"size\": 34", "\"size\": 14",
       "CurrencyItem.txtAward: its text is 14 units high"},
  };
  Path folder = testing::TempDir() + "data-" + std::to_string(getpid());
  std::filesystem::create_directories(folder / "pack/tool/art");
  std::filesystem::copy_file("pack/tool/art/draw.py", folder / "pack/tool/art/draw.py");
  for (const char* list : {"pictures.tsv", "animations.tsv", "sounds.tsv"})
    std::ofstream(folder / "pack" / list) << "\n";
  std::filesystem::copy("pack/data", folder / "pack/data", std::filesystem::copy_options::recursive);
  for (const Fault& fault : faults) {
    Path file = folder / "pack/data" / fault.file;
    std::string text = read(file);
    size_t at = text.find(fault.right);
    ASSERT_NE(at, std::string::npos) << fault.right;
    std::ofstream(file) << text.replace(at, std::string(fault.right).size(), fault.wrong);
  }
  FILE* tool = popen(("cd '" + folder.string() + "' && '" PACK_TOOL "' bake out 2>&1").c_str(), "r");
  std::string said;
  for (int c; (c = std::fgetc(tool)) != EOF;) said += char(c);
  EXPECT_NE(pclose(tool), 0);
  for (const Fault& fault : faults)
    EXPECT_NE(said.find(fault.said), std::string::npos) << fault.said << "\n" << said;
  EXPECT_FALSE(std::filesystem::exists(folder / "out/mobileData.json"));
  std::filesystem::remove_all(folder);
}

}  // namespace
}  // namespace platform
