#include "core/managers/AssetsManager.h"

#include "platform/display/Box.h"
#include "tests/support/AssetFiles.h"
#include "tests/support/World.h"

using namespace platform;
using core::AssetsManager;

namespace {

constexpr const char* rays =
    R"({"clips": [{"name": "rays", "frames": 3, "layers": [{"name": "light", "image": "dot",
  "keys": [{"f": 1}]}]}]})";

class AssetsManagerTest : public World {
 protected:
  AssetsManagerTest() { AssetsManager::BASE_PATH = folder.path; }
  void TearDown() override {
    assets->dispose();
    assets = nullptr;
    World::TearDown();
  }
  // What is told, in its order.
  bool load(const std::vector<std::string>& paths) {
    told.clear();
    return assets->loadAssets(paths, {*assets, [this] { told += " done"; }},
                              {*assets, [this](double ratio) { told += " " + numberToText(ratio); }});
  }

  AssetFolder folder;
  std::shared_ptr<AssetsManager> assets = make<AssetsManager>(*windowStage);
  std::string told;
};

}  // namespace

TEST_F(AssetsManagerTest, CompletesPaths) {
  EXPECT_EQ(AssetsManager::completePath("/a.tex", "."), "./a.tex");
  EXPECT_EQ(AssetsManager::completePath("/a.tex", "https://host/b", 12), "https://host/b/a.tex?rev=12");
}

TEST_F(AssetsManagerTest, PassesEndWithAllThatCanBeHad) {
  for (const char* line : {"/missing.zip", "bad: zip: "}) mayLog(line);
  folder.add("/page.tex", textureFile(4, 1));
  folder.add("/page.xml", R"(<TextureAtlas><SubTexture name="gems/a" width="2" height="1"/></TextureAtlas>)");
  folder.add("/egl.zip", clipFile(rays));
  folder.add("/bad.zip", "no archive");

  EXPECT_FALSE(load({}));
  EXPECT_EQ(told, " 1 done");
  EXPECT_TRUE(load({"/page.tex", "/page.xml"}));
  frames(5);
  EXPECT_EQ(told, " 0.9 1 done");
  EXPECT_TRUE(assets->hasAtlases({{"page", "", ""}}));
  EXPECT_TRUE(assets->hasAtlases({}));
  EXPECT_TRUE(assets->hasTexture("gems/a"));

  AssetsManager::GRAPHICS_REV = 3;
  load({"/bad.zip", "/egl.zip", "/missing.zip"});
  frames(2);
  EXPECT_EQ(told, " 0.9");
  EXPECT_FALSE(assets->createTimelineAnimation("rays", "egl"));
  frames(5);
  EXPECT_EQ(told, " 0.9 1 done") << "bad and missing bundles end it too";
  auto clip = assets->createTimelineAnimation("rays", "egl");
  ASSERT_TRUE(clip);
  EXPECT_NE(assets->createTimelineAnimation("rays", "egl"), clip);
  EXPECT_FALSE(assets->createTimelineAnimation("egl"));

  assets->removeAtlases({{"page", "", ""}});
  EXPECT_FALSE(assets->hasTexture("gems/a"));
  AssetsManager::ALLOW_MISSING_TEXTURES = true;
  EXPECT_EQ(assets->getTexture("gems/a").width, 60);
}

TEST_F(AssetsManagerTest, ClipsAreThereOnceLoaded) {
  mayLog("/missing.clip");
  folder.add("/rays.clip", clipFile(rays));
  const std::vector<core::ClipRecord> clips = {{"Won", "/rays.clip"}, {"Lost", "/missing.clip"}};
  assets->loadClips(clips);
  EXPECT_FALSE(assets->getClip("Won"));
  frames(10);
  auto clip = assets->getClip("Won");
  ASSERT_TRUE(clip);
  EXPECT_EQ(clip->frame(), 1) << "it stands until it's played";
  EXPECT_FALSE(assets->hasClips(clips));
  assets->loadClips(clips);
  EXPECT_EQ(assets->getClip("Won"), clip) << "only what is missing is loaded again";
  clip->dispose();
  EXPECT_TRUE(assets->hasClips({clips[0]}));
  EXPECT_FALSE(assets->getClip("Won")->disposed());
  renderer.filled = 0;
  windowStage->contextRestored();
  frames(10);
  EXPECT_EQ(renderer.filled, 1) << "their pictures come again";

  int failed = 0;
  std::string arrived;
  assets->loadClip("Won", "/rays.clip", {*assets, [&](TimelineClip& root) { arrived = root.name; }});
  assets->loadClip("Lost", "/missing.clip", {}, {*assets, [&] { ++failed; }});
  frames(10);
  EXPECT_EQ(arrived, "rays");
  EXPECT_EQ(failed, 1);
}

TEST_F(AssetsManagerTest, PhotosComeOnceAndKeepTheirFrame) {
  const std::string address = "https://host/7/picture?size=2";
  server.set("/7/picture", {{.value = textureFile(30, 20)}});
  auto frame = make<Image>(Region(renderer.texture(10, 10, Texture::Kind::colour, nullptr)));
  frame->scaleX = 2;
  int shown = 0, failed = 0;
  for (int i = 0; i < 2; ++i)
    assets->loadPhoto(address, frame, {*assets, [&](const Region& texture) { shown += int(texture.width); }});
  EXPECT_EQ(shown, 0);
  frames(2);
  EXPECT_EQ(shown, 60);
  EXPECT_EQ(server.takeQuestions().size(), 1u);
  EXPECT_EQ(frame->region().width, 30);
  EXPECT_EQ(frame->width(), 20);
  assets->loadPhoto(address, nullptr, {*assets, [&] { shown = 1; }});
  EXPECT_EQ(shown, 1) << "at once";

  renderer.filled = 0;
  windowStage->contextRestored();
  frames(2);
  EXPECT_EQ(renderer.filled, 20) << "its rows come again";
  EXPECT_TRUE(server.takeQuestions().empty()) << "whose server may be away by now";

  server.set("/8/picture", {{.value = "no picture"}});
  for (const char* bad : {"https://host/8/picture", "https://host/9/picture", ""})
    assets->loadPhoto(bad, frame, {}, {*assets, [&] { ++failed; }});
  frames(2);
  EXPECT_EQ(failed, 2);
  EXPECT_EQ(frame->region().width, 30);
}

TEST_F(AssetsManagerTest, DataComesFromFilesAndServers) {
  mayLog("/none");
  folder.add("/config.json", "{}");
  server.set("/data", {{.value = "[1]"}});
  std::string text;
  int failed = 0;
  for (const std::string& path :
       {folder.path + "/config.json", std::string("https://host/data?rev=2"), folder.path + "/none"})
    assets->loadData(path, {*assets, [&](const FileBytes& file) { text += file.text(); }},
                     {*assets, [&] { ++failed; }});
  EXPECT_EQ(text, "");
  frames(2);
  EXPECT_EQ(text, "{}[1]");
  EXPECT_EQ(failed, 1);
}

TEST_F(AssetsManagerTest, DrawsObjectsIntoTextures) {
  auto group = make<Container>();
  auto box = group->add(make<Box>(20, 10));
  box->x = 5, box->y = -4;
  Region drawn = assets->rasterize("group", group.get());
  EXPECT_EQ(drawn.width, 25);
  EXPECT_EQ(drawn.height, 6) << "what lies above the origin is cut off";
  EXPECT_EQ(assets->rasterize("group", group.get()).texture, drawn.texture);
  EXPECT_FALSE(assets->rasterize("empty", make<Container>().get()));
  EXPECT_FALSE(assets->hasTexture("empty"));
}
