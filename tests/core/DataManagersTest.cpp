#include <gtest/gtest.h>

#include <cstdio>
#include <fstream>

#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "core/vos/GenericVO.h"
#include "platform/display/Box.h"
#include "platform/display/Sliced.h"
#include "tests/support/World.h"

using namespace core;
using namespace platform;

class LangTest : public World {};

TEST_F(LangTest, ReadsJson) {
  for (const char* line : {"fr: no table", "no/such/file.json"}) mayLog(line);
  const std::string file = testing::TempDir() + "texts-de.json";
  std::ofstream(file) << R"({"a": "Hallo"})";
  auto lang = make<LangManager>("en");
  int loaded = 0;
  Call<> onLoaded(root(), [&] { ++loaded; });
  lang->loadLangJSON(Bytes{'[', '1', ']'}, "fr", onLoaded);
  lang->loadLangJSON("no/such/file.json", "fr", onLoaded);
  lang->loadLangJSON(file, "de", onLoaded);
  seconds(1);
  std::remove(file.c_str());
  EXPECT_EQ(loaded, 1);
  EXPECT_EQ(lang->locale(), "de");
  EXPECT_EQ(lang->getLang("a"), "Hallo");
  lang->loadLangObject(Value::map({{"a", "Hello"}}), "en");
  lang->locale("tr");
  EXPECT_EQ(lang->getLang("a"), "Hello") << "the game doesn't speak it any more";
}

TEST(LangManager, FillsTexts) {
  LangManager lang;
  Value keys = Value::map({{"plain", "Play"},
                           {"two", "%1 of %0, %0 of %1"},
                           {"lines", "one%ntwo"},
                           {"many", "%10 %1"},
                           {"nested", "%1"},
                           {"game", "Play GAME"},
                           {"empty", ""},
                           {"blank", "%0"}});
  lang.loadLangObjects(Value::list({Value::map({{"id", "en"}, {"keys", Value::map({{"gone", "old"}})}}),
                                    Value::map({{"id", "en"}, {"keys", keys}}), Value::map({{"id", "de"}})}));
  EXPECT_EQ(lang.getLang("plain"), "plain") << "no locale yet";
  lang.locale("en");
  lang.addPattern("GAME", "%0!");
  EXPECT_EQ(lang.getLang("plain"), "Play");
  EXPECT_EQ(lang.getLang("gone"), "gone");
  EXPECT_EQ(lang.getLang("two", 7, "2.5"), "2.5 of 7, 7 of 2.5");
  EXPECT_EQ(lang.getLang("two", 7), "%1 of 7, 7 of %1");
  EXPECT_EQ(lang.getLang("lines"), "one\ntwo");
  EXPECT_EQ(lang.getLang("many", 0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 0.5), "0.5 1");
  EXPECT_EQ(lang.getLang("nested", true, "%0 GAME%n"), "true GAME%n") << "arguments hold places, no keywords";
  EXPECT_EQ(lang.getLang("game", "now"), "Play now!");
  EXPECT_EQ(lang.getLang("empty"), "empty");
  EXPECT_EQ(lang.getLang("blank", ""), "blank");
  lang.locale("de");
  EXPECT_EQ(lang.getLang("plain"), "plain") << "no other locale steps in";
}

class LayoutTest : public World {
 protected:
  LayoutTest() {
    mayLog("there is no place \"Map.none");
    LayoutManager::LAYOUT_DATA =
        Value::map({{"Map", Value::map({{"button", Value::map({{"x", 10},
                                                               {"y", 20},
                                                               {"width", 100},
                                                               {"height", 50},
                                                               {"scaleX", 2},
                                                               {"scaleY", 3},
                                                               {"rotation", 1},
                                                               {"alpha", 0.5}})},
                                        {"low", Value::map({{"y", 7}})},
                                        {"label", Value::map({{"size", 20}, {"width", 80}})}})}});
  }
  void TearDown() override {
    LayoutManager::LAYOUT_DATA = {};
    World::TearDown();
  }
};

TEST_F(LayoutTest, FindsEntries) {
  const Value& all = LayoutManager::LAYOUT_DATA;
  EXPECT_TRUE(LayoutManager::ask("Map.button").same(all["Map"]["button"]));
  EXPECT_TRUE(LayoutManager::ask("Map.button.").same(all["Map"]["button"]));
  EXPECT_TRUE(LayoutManager::ask("Map..button").same(all["Map"]));
  EXPECT_TRUE(LayoutManager::ask("").same(all));
  EXPECT_TRUE(LayoutManager::ask("Map.none.at.all").isUndefined());
  EXPECT_EQ(LayoutManager::askRectangle("Map.button"), (Rect{10, 20, 100, 50}));
  EXPECT_FALSE(LayoutManager::askPoint("Map.none"));
  TextStyle style = LayoutManager::askStyle("Map.label", Value::map({{"size", 9}, {"font", "A"}}));
  EXPECT_EQ(style.size, 20);
  EXPECT_EQ(style.font, "A");

  LayoutManager::DEFAULT_LAYOUT_SIZE = {1024, 768};
  EXPECT_EQ(LayoutManager::getDefaultLayoutSize(false), Point(768, 1024));
  LayoutManager::DEFAULT_LAYOUT_SIZE = {760, 650};
  EXPECT_EQ(LayoutManager::getDefaultLayoutSize(false), Point(768, 1024));
  EXPECT_EQ(LayoutManager::getDefaultLayoutSize(), Point(760, 650));
}

TEST_F(LayoutTest, PlacesAndSizesNodes) {
  Region picture(renderer.texture(30, 30, Texture::Kind::colour, nullptr));
  struct Case {
    std::shared_ptr<Node> node;
    Point scale, size;
  };
  for (auto& [node, scale, size] : {Case{make<Box>(10, 10), {2, 3}, {20, 30}},
                                    {make<NineSlice>(picture, Rect{10, 10, 10, 10}), {1, 1}, {100, 50}},
                                    {make<Container>(), {1, 1}, {0, 0}}}) {
    LayoutManager::scale(*node, "Map.button");
    EXPECT_EQ(Point(node->scaleX, node->scaleY), scale);
    EXPECT_EQ(Point(node->width(), node->height()), size);
  }
  auto box = make<Box>(10, 10);
  LayoutManager::apply(*box, "Map.button");
  EXPECT_EQ(Point(box->x, box->y), Point(10, 20));
  EXPECT_EQ(Point(box->rotation, box->alpha), Point(1, 0.5));
  LayoutManager::apply(*box, "Map.none");
  LayoutManager::position(*box, LayoutManager::ask("Map.low"), {5, 5});
  EXPECT_EQ(Point(box->x, box->y), Point(15, 12));
  box->rotation = 0, box->x = -2.5, box->y = 10.5;
  LayoutManager::roundParameters(*box);
  EXPECT_EQ(Point(box->x, box->y), Point(-2, 11));
}

TEST(GenericVO, TakesWhatItDeclares) {
  struct LevelVO : GenericVO {
    int score = 1000, moves = 20;
    bool hard = false;
    double time = 60;
    std::string name = "?";
    uint32_t color = 0;
    std::vector<int> stars;
    explicit LevelVO(const Value& obj = {}) {
      fromObject(obj);
      if (time < 0) time = 0;
    }
    void fields(Fields& f) override {
      f("score", score), f("moves", moves), f("hard", hard), f("time", time), f("name", name),
          f("color", color), f("stars", stars);
    }
  };
  auto level = std::make_shared<LevelVO>(Value::map({{"score", "1500"},
                                                     {"extra", 7},
                                                     {"hard", "false"},
                                                     {"time", -3},
                                                     {"name", 2.5},
                                                     {"color", 0xff112233},
                                                     {"stars", Value::list({"1", 2.9, nullptr})}}));
  EXPECT_EQ(level->score, 1500);
  EXPECT_EQ(level->moves, 20);
  EXPECT_TRUE(level->hard) << "every text but the empty one";
  EXPECT_EQ(level->time, 0);
  EXPECT_EQ(level->name, "2.5");
  EXPECT_EQ(level->color, 0xff112233);
  EXPECT_EQ(level->stars, (std::vector<int>{1, 2, 0}));

  Value held(level);
  level->fromObject(Value::map({{"moves", 3}}));
  EXPECT_EQ(held.object<Object>()->plain(), level->toObject()) << "as it is by now";
  EXPECT_EQ(level->toObject()["moves"].number(), 3);
  EXPECT_FALSE(level->toObject().has("extra"));
}
