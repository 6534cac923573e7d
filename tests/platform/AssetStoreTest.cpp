#include "platform/assets/AssetStore.h"

#include <filesystem>

#include "platform/assets/Fetch.h"
#include "tests/support/AssetFiles.h"
#include "tests/support/World.h"

using namespace platform;

namespace {

class AssetStoreTest : public World {
 protected:
  void TearDown() override {
    store->dispose();
    store = nullptr;
    World::TearDown();
  }
  std::vector<double> load(std::initializer_list<const char*> names) {
    for (const char* name : names) store->enqueue(folder.path + "/" + name);
    std::vector<double> ratios;
    store->loadQueue({*store, [&](double ratio) { ratios.push_back(ratio); }});
    frames(10);
    return ratios;
  }

  AssetFolder folder;
  std::shared_ptr<AssetStore> store = make<AssetStore>();
};

TEST_F(AssetStoreTest, NamesLeaveOutFolderExtensionAndQuery) {
  const std::array<const char*, 3> cases[] = {{"/assets/graphics/egl.zip", "egl", "zip"},
                                              {"./a/common0.tex?rev=3", "common0", "tex"},
                                              {"http://host/back.12.jpg?x=/y.z", "back.12", "jpg"},
                                              {"a\\b.c\\plain", "plain", ""}};
  for (auto [address, name, extension] : cases) {
    EXPECT_EQ(AssetStore::nameOf(address), name);
    EXPECT_EQ(AssetStore::extensionOf(address), extension);
  }
}

TEST_F(AssetStoreTest, LoadsAllKindsAndSaysOnceThatItIsDone) {
  for (const char* line : {"missing.tex: ", "broken.png: "}) mayLog(line);
  folder.add("/page.tex", textureFile(4, 1));
  folder.add("/back.tex", textureFile(4, 1));
  folder.add("/page.xml", R"(<TextureAtlas><SubTexture name="gems/b" width="1" height="1"/>
    <SubTexture name="gems/a" x="2" width="2" height="1"/></TextureAtlas>)");
  folder.add("/data.json", "{}");
  folder.add("/broken.png", "no picture");
  auto ratios = load({"page.xml", "page.tex?rev=2", "missing.tex", "broken.png", "data.json", "back.tex"});
  EXPECT_EQ(std::count(ratios.begin(), ratios.end(), 1.0), 1);
  EXPECT_EQ(ratios.back(), 1);
  EXPECT_EQ(load({}), std::vector<double>{1}) << "an empty queue ends too";

  EXPECT_EQ(store->getTexture("gems/a").width, 2);
  EXPECT_EQ(store->getTexture("back").width, 4);
  EXPECT_FALSE(store->getTexture("broken"));
  EXPECT_EQ(store->getByteArray("data")->text(), "{}");
  auto gems = store->getTextures("gems/");
  ASSERT_EQ(gems.size(), 2u);
  EXPECT_EQ(gems[0].width, 2) << "in the order of their names";

  store->removeTextureAtlas("page");
  EXPECT_FALSE(store->getTexture("gems/a"));
}

TEST_F(AssetStoreTest, FillsItsTexturesAgainAfterALostContext) {
  struct Listener : Owner {
    int heard = 0;
    void onRestored() { ++heard; }
  };
  auto listener = make<Listener>();
  store->on<&Listener::onRestored>(AssetStore::TEXTURES_RESTORED, *listener);
  folder.add("/page.tex", textureFile(4, 3));
  folder.add("/page.xml", R"(<TextureAtlas/>)");
  load({"page.tex", "page.xml"});
  renderer.filled = 0;
  store->restoreTextures();
  EXPECT_EQ(listener->heard, 0);
  frames(5);
  EXPECT_EQ(listener->heard, 1);
  EXPECT_EQ(renderer.filled, 3);
}

TEST_F(AssetStoreTest, NoFrameWaitsForALargeTexture) {
  folder.add("/large.tex", std::string_view("PTX1\1\0\0\0\0\x10\0\0\0\x10\0\0", 16));
  std::filesystem::resize_file(folder.path + "/large.tex", 16 + 4096 * 4096);
  window.frameRate = 60;
  store->enqueue(folder.path + "/large.tex");
  store->loadQueue({});
  for (int before = 0; renderer.filled < 4096; before = renderer.filled) {
    frames(1);
    EXPECT_LE(renderer.filled - before, 2048);
  }
  EXPECT_TRUE(store->getTexture("large"));
}

TEST_F(AssetStoreTest, ASmallFileDisturbsNoAtlasOnItsWay) {
  folder.add("/leaves.tex", std::string_view("PTX1\1\0\0\0\0\x10\0\0\0\x10\0\0", 16));
  std::filesystem::resize_file(folder.path + "/leaves.tex", 16 + 4096 * 4096);
  folder.add("/leaves.xml",
             R"(<TextureAtlas><SubTexture name="oak" x="0" y="0" width="9" height="9"/></TextureAtlas>)");
  folder.add("/sparks.pex", "<sparks/>");
  window.frameRate = 60;
  for (const char* name : {"/leaves.xml", "/leaves.tex"}) store->enqueue(folder.path + name);
  store->loadQueue({});
  frames(4);
  EXPECT_LT(renderer.filled, 4096);
  EXPECT_TRUE(store->loadNow(folder.path + "/sparks.pex"));
  frames(10);
  EXPECT_TRUE(store->getTexture("oak"));
}

TEST_F(AssetStoreTest, AsksAServerForAFewFilesAtATime) {
  game::AnswerTable::Answer fails{.kind = game::AnswerTable::Answer::Kind::status, .delay = 0.5};
  server.set("/a/1.json", {fails, {.value = "one"}});
  server.set("/a/2.json", {{.value = "two", .delay = 0.1}});
  server.set("/a/3.json", {{.value = "three", .delay = 0.1}});
  store->numConnections = 2;
  fileRetries = 1;
  for (const char* name : {"1.json", "2.json?rev=7", "3.json"})
    store->enqueue(std::string("https://host/a/") + name);
  double last = 0;
  store->loadQueue({*store, [&](double ratio) { last = ratio; }});
  frames(3);
  auto asked = server.takeQuestions();
  ASSERT_EQ(asked.size(), 2u);
  EXPECT_EQ(asked[1].arguments["rev"].text(), "7");
  seconds(0.3);
  EXPECT_EQ(server.takeQuestions().size(), 1u) << "whichever has come makes room";
  EXPECT_EQ(store->getByteArray("3")->text(), "three");
  EXPECT_LT(last, 1);
  seconds(1.5);
  EXPECT_EQ(last, 1);
  ASSERT_TRUE(store->getByteArray("1")) << "it was asked for again";
  EXPECT_EQ(store->getByteArray("1")->text(), "one");
}

TEST_F(AssetStoreTest, AnAbsentServerKeepsPlayersWaitingOnce) {
  mayLog("assets: https://host/a/");
  game::AnswerTable::Answer fails{.kind = game::AnswerTable::Answer::Kind::status};
  store->numConnections = 1;
  fileRetries = 3;
  double last = 0;
  auto load = [&](std::vector<game::AnswerTable::Answer> answers) {
    for (std::string address : {"https://host/a/1.json", "https://host/a/2.json", "https://host/a/3.json"}) {
      server.set(address.substr(12), answers);
      store->enqueue(address);
    }
    last = 0;
    store->loadQueue({*store, [&](double ratio) { last = ratio; }});
  };
  load({fails});
  seconds(6);
  EXPECT_LT(last, 1) << "it may come back";
  seconds(2);
  EXPECT_EQ(last, 1);
  load({fails});
  seconds(0.5);
  EXPECT_EQ(last, 1);
  load({{.value = "here"}});
  seconds(0.5);
  load({fails, {.value = "again"}});
  seconds(4);
  EXPECT_EQ(store->getByteArray("3")->text(), "again") << "it is back, and trusted";
}

}  // namespace
