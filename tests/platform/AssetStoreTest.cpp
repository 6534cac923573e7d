#include "platform/assets/AssetStore.h"

#include <cstring>
#include <filesystem>
#include <fstream>

#include "platform/net/Http.h"
#include "tests/support/World.h"

using namespace platform;

namespace {

class AssetStoreTest : public World {
 protected:
  AssetStoreTest() { std::filesystem::create_directories(folder); }
  void TearDown() override {
    store->dispose();
    store = nullptr;
    std::filesystem::remove_all(folder);
    World::TearDown();
  }
  void file(const std::string& name, const std::string& content) { std::ofstream(folder + name) << content; }
  // A texture of 4 x 1.
  void texture(const std::string& name) {
    file(name, std::string("PTX1\1\0\0\0\4\0\0\0\1\0\0\0", 16) + "abcd");
  }
  std::vector<double> load(std::initializer_list<const char*> names) {
    for (const char* name : names) store->enqueue(folder + name);
    std::vector<double> ratios;
    store->loadQueue({*store, [&](double ratio) { ratios.push_back(ratio); }});
    frames(10);
    return ratios;
  }

  std::string folder = testing::TempDir() + "/asset-store/";
  std::shared_ptr<AssetStore> store = make<AssetStore>();
};

TEST_F(AssetStoreTest, NamesLeaveOutFolderExtensionAndQuery) {
  const std::pair<const char*, const char*> cases[] = {{"/assets/graphics/egl.zip", "egl"},
                                                       {"./a/common0.tex?rev=3", "common0"},
                                                       {"http://host/back.12.jpg?x=/y.z", "back.12"},
                                                       {"a\\b\\plain", "plain"}};
  for (auto [address, name] : cases) EXPECT_EQ(AssetStore::nameOf(address), name);
}

TEST_F(AssetStoreTest, LoadsAllKindsAndSaysOnceThatItIsDone) {
  texture("page.tex");
  texture("back.tex");
  file("page.xml", R"(<TextureAtlas><SubTexture name="gems/b" width="1" height="1"/>
    <SubTexture name="gems/a" x="2" width="2" height="1"/></TextureAtlas>)");
  file("data.json", "{}");
  file("broken.png", "no picture");
  auto ratios = load({"page.xml", "page.tex?rev=2", "missing.tex", "broken.png", "data.json", "back.tex"});
  EXPECT_EQ(std::count(ratios.begin(), ratios.end(), 1.0), 1);
  EXPECT_EQ(ratios.back(), 1);
  EXPECT_EQ(load({}), std::vector<double>{1}) << "an empty queue ends too";

  EXPECT_EQ(store->texture("gems/a").width, 2);
  EXPECT_EQ(store->texture("back").width, 4);
  EXPECT_FALSE(store->texture("broken"));
  EXPECT_EQ(store->bytes("data")->text(), "{}");
  auto gems = store->textures("gems/");
  ASSERT_EQ(gems.size(), 2u);
  EXPECT_EQ(gems[0].width, 2) << "in the order of their names";

  store->removeAtlas("page");
  EXPECT_FALSE(store->texture("gems/a"));
}

TEST_F(AssetStoreTest, FillsItsTexturesAgainAfterALostContext) {
  struct Listener : Owner {
    int heard = 0;
    void onRestored() { ++heard; }
  };
  auto listener = make<Listener>();
  store->on<&Listener::onRestored>(AssetStore::TEXTURES_RESTORED, *listener);
  texture("page.tex");
  file("page.xml", R"(<TextureAtlas/>)");
  load({"page.tex", "page.xml"});
  renderer.filled = 0;
  store->restoreTextures();
  EXPECT_EQ(listener->heard, 0);
  frames(5);
  EXPECT_EQ(listener->heard, 1);
  EXPECT_EQ(renderer.filled, 1);
}

TEST_F(AssetStoreTest, NoFrameWaitsForALargeTexture) {
  file("large.tex", std::string("PTX1\0\0\0\0\0\x10\0\0\0\x10\0\0", 16));
  std::filesystem::resize_file(folder + "large.tex", 16 + 4096 * 4096 * 4);
  store->enqueue(folder + "large.tex");
  store->loadQueue({});
  for (int before = 0; renderer.filled < 4096; before = renderer.filled) {
    frames(1);
    EXPECT_LE(renderer.filled - before, 1024);
  }
  EXPECT_TRUE(store->texture("large"));
}

// A server that answers when the test says so.
struct SlowHttp : Http {
  std::vector<HttpRequest> asked;
  void send(HttpRequest request) override { asked.push_back(std::move(request)); }
  void poll() override {}
  void answer(size_t which, const char* text) {
    HttpReply reply{Bytes(text, text + std::strlen(text))};
    asked[which].done(reply);
  }
};

TEST_F(AssetStoreTest, AsksAServerForAFewFilesAtATime) {
  SlowHttp http;
  machine().http = &http;
  store->numConnections = 2;
  const std::string host = "https://host/a/";
  for (const char* name : {"1.json", "2.json?rev=7", "3.json"}) store->enqueue(host + name);
  double last = 0;
  store->loadQueue({*store, [&](double ratio) { last = ratio; }});
  frames(3);
  ASSERT_EQ(http.asked.size(), 2u);
  EXPECT_EQ(http.asked[1].address, host + "2.json?rev=7");
  http.answer(1, "two");
  frames(2);
  ASSERT_EQ(http.asked.size(), 3u) << "whichever comes first makes room";
  EXPECT_EQ(store->bytes("2")->text(), "two");
  http.asked[0].failed(HttpError{});
  http.answer(2, "three");
  EXPECT_LT(last, 1);
  frames(2);
  EXPECT_EQ(last, 1);
  EXPECT_FALSE(store->bytes("1"));
  machine().http = nullptr;
}

}  // namespace
