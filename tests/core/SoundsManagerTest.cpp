#include "core/managers/SoundsManager.h"

#include "core/managers/AssetsManager.h"
#include "platform/base/Zip.h"
#include "tests/support/AssetFiles.h"
#include "tests/support/World.h"

using namespace platform;
using core::SoundsManager;

namespace {

// Its sounds last a fifth of a second.
class SoundsManagerTest : public World {
 protected:
  SoundsManagerTest() {
    for (const char* id : {"pop", "chime", "menuMusic"}) sounds->loadSound(id, tone());
  }
  void TearDown() override {
    sounds->dispose();
    sounds = nullptr;
    World::TearDown();
  }
  static FileBytes file() { return *FileBytes::map("tests/files/tone.ogg"); }
  static std::shared_ptr<Sound> tone() {
    auto sound = std::make_shared<Sound>();
    EXPECT_TRUE(sound->load(file()));
    return sound;
  }
  void milliseconds(double time) { machine().clock.advance(time / 1000); }

  std::shared_ptr<SoundsManager> sounds = make<SoundsManager>();
};

}  // namespace

TEST_F(SoundsManagerTest, LoadsEachIdOnce) {
  for (const char* line : {"bad.ogg: not an ogg file", "the package lacks c"}) mayLog(line);
  AssetFolder folder;
  core::AssetsManager::BASE_PATH = folder.path;
  EXPECT_FALSE(sounds->loadSound("pop", tone()));
  EXPECT_FALSE(sounds->loadSound("allSounds", tone()));
  EXPECT_FALSE(sounds->loadSound("none", std::shared_ptr<Sound>()));
  EXPECT_FALSE(sounds->addCategory("pop", {"chime"}));

  EXPECT_TRUE(sounds->loadSound("lost", "/lost.ogg"));
  EXPECT_TRUE(sounds->playSound("lost")) << "is awaited";
  frames(3);
  EXPECT_FALSE(sounds->isPlaying("lost"));
  EXPECT_FALSE(sounds->playSound("lost"));
  EXPECT_TRUE(sounds->unloadSound("lost"));
  EXPECT_FALSE(sounds->unloadSound("lost"));

  FileBytes ogg = file();
  Bytes bytes(ogg.bytes.begin(), ogg.bytes.end());
  std::pair<std::string, Bytes> files[] = {{"a.ogg", bytes}, {"b.ogg", bytes}, {"bad.ogg", {1, 2}}};
  Bytes zip = writeZip(files);
  folder.add("/Sounds.zip", asText(zip));
  int loaded = 0, failed = 0;
  Value catalog = Value::map({{"a", Value::map({{"volume", 0.4}, {"synch", true}})}, {"c", Value::map()}});
  sounds->loadSoundsPackage("/Sounds.zip", {*sounds, [&] { ++loaded; }}, catalog);
  sounds->loadSoundsPackage("/none.zip", {*sounds, [&] { ++loaded; }}, {}, {*sounds, [&] { ++failed; }});
  frames(3);
  EXPECT_EQ(loaded, 1);
  EXPECT_EQ(failed, 1);
  ASSERT_TRUE(sounds->getSound("a"));
  EXPECT_EQ(sounds->getSound("a")->volume, 0.4);
  EXPECT_FALSE(sounds->getSound("b")) << "the catalog doesn't name it";
  EXPECT_FALSE(sounds->getSound("c"));
  sounds->loadSoundsPackage("/Sounds.zip");
  frames(3);
  EXPECT_TRUE(sounds->getSound("b"));
}

TEST_F(SoundsManagerTest, MusicAndEffectsAreMutedApart) {
  sounds->addCategory("allMusic", {"menuMusic"});
  sounds->playSound("menuMusic", 0.5, 0, 0);
  sounds->muteSound(true, "allSounds");
  EXPECT_TRUE(sounds->isMute("pop"));
  EXPECT_FALSE(sounds->playSound("pop"));
  EXPECT_EQ(sounds->getVolume("menuMusic"), 0.5);
  EXPECT_FALSE(sounds->isMute("allMusic"));

  sounds->toggleSound("allMusic");
  EXPECT_EQ(sounds->getVolume("menuMusic"), 0);
  sounds->setVolume(0.6, "menuMusic");
  EXPECT_EQ(sounds->getVolume("menuMusic"), 0) << "still muted";
  sounds->playSound("menuMusic");
  sounds->toggleSound("allMusic");
  EXPECT_EQ(sounds->getVolume("menuMusic"), 0.6);

  sounds->addCategory("empty", {});
  EXPECT_TRUE(sounds->isMute("empty"));
  EXPECT_FALSE(sounds->isMute("unknown"));
  sounds->setVolume(0.8);
  sounds->toggleSound();
  EXPECT_EQ(audio->volume(), 0);
  sounds->toggleSound();
  EXPECT_EQ(audio->volume(), 0.8);
}

TEST_F(SoundsManagerTest, MutedMusicComesBackAsLoudAsItWas) {
  sounds->playSound("menuMusic", 0.5, 0, 0);
  sounds->toggleSound("menuMusic");
  sounds->toggleSound("menuMusic");
  EXPECT_EQ(sounds->getVolume("menuMusic"), 0.5);
}

TEST_F(SoundsManagerTest, EffectsOverlapUnlessSynchronized) {
  auto first = sounds->playSound("pop");
  milliseconds(10);
  auto second = sounds->playSound("pop");
  EXPECT_NE(first, second);
  EXPECT_FALSE(first->disposed());
  milliseconds(195);
  EXPECT_TRUE(first->disposed());
  EXPECT_EQ(sounds->getChannel("pop"), second);
  milliseconds(20);
  EXPECT_FALSE(sounds->isPlaying("pop"));

  sounds->loadSound("bell", tone(), 0.3, true);
  auto bell = sounds->playSound("bell");
  EXPECT_EQ(bell->volume(), 0.3);
  EXPECT_EQ(sounds->playSound("bell", 1), bell);
  EXPECT_EQ(bell->volume(), 0.3);
}

TEST_F(SoundsManagerTest, RangesRepeatAndPausesKeepWhatIsLeft) {
  sounds->playSoundRange("pop", 0.5, 20, 100, 2);
  int playing = 0;
  for (int i = 0; i < 30; ++i) {
    milliseconds(10);
    playing += sounds->isPlaying("pop");
    EXPECT_LE(sounds->getPosition("pop"), 170);
    EXPECT_EQ(sounds->getVolume("pop"), sounds->isPlaying("pop") ? 0.5 : -1);
  }
  EXPECT_EQ(playing, 19) << "twice, until the first look beyond its end";

  EXPECT_EQ(sounds->pauseSound("chime"), -1);
  sounds->playSound("chime", 0, 0, 3);
  milliseconds(250);
  EXPECT_EQ(sounds->pauseSound("chime"), 50);
  milliseconds(1000);
  sounds->resumeSound("chime");
  EXPECT_EQ(sounds->getPosition("chime"), 50);
  milliseconds(340);
  EXPECT_TRUE(sounds->isPlaying("chime"));
  milliseconds(20);
  EXPECT_FALSE(sounds->isPlaying("chime")) << "two plays were left";
  sounds->resumeSound("chime");
  milliseconds(300);
  EXPECT_FALSE(sounds->isPlaying("chime")) << "once more, not for ever";
}

TEST_F(SoundsManagerTest, FadesGoDownAndTheNextPlayIsHeard) {
  auto volumeAfter = [&](double target, int duration, double time) {
    sounds->stopSound("pop");
    sounds->setVolume(1, "pop");
    sounds->playSound("pop", 0, 0, 0);
    sounds->fadeSound("pop", target, duration);
    for (int i = 0; i < time / 10; ++i) milliseconds(10);
    return sounds->getVolume("pop");
  };
  EXPECT_NEAR(volumeAfter(0.5, 1000, 500), 0.75, 0.03);
  EXPECT_EQ(volumeAfter(0.5, 1000, 1500), 0.5);
  EXPECT_EQ(volumeAfter(0, 1000, 1100), -1) << "silence stops it";
  EXPECT_EQ(volumeAfter(0.2, 0, 0), 0.2);
  EXPECT_EQ(volumeAfter(0, 0, 0), -1);
  EXPECT_EQ(volumeAfter(2, 1000, 500), 1) << "never up";
  volumeAfter(0, 0, 0);
  EXPECT_EQ(sounds->playSound("pop")->volume(), 1);
  sounds->fadeAllSound();
  milliseconds(2000);
  sounds->destroy();
  EXPECT_FALSE(sounds->getSound("pop"));
}
