#include "util/AnimationManager.h"

#include "platform/animation/ClipLibrary.h"
#include "tests/support/AssetFiles.h"
#include "tests/support/World.h"

using namespace platform;
using game::AnimationManager;

namespace {

constexpr const char* film = R"({"clips": [{"name": "film", "frames": 20, "layers": [
  {"name": "dot", "image": "dot", "keys": [{"f": 1}]}]}]})";

class AnimationManagerTest : public World {
 protected:
  AnimationManagerTest() {
    std::string file = clipFile(film, textureFile(4, 1));
    library = *ClipLibrary::open(FileBytes(Bytes(file.begin(), file.end())), "film.zip");
    clip = library->make("film");
  }
  void TearDown() override {
    clip = nullptr;
    library = nullptr;
    World::TearDown();
  }
  std::shared_ptr<ClipLibrary> library;
  std::shared_ptr<TimelineClip> clip;
};

}  // namespace

TEST_F(AnimationManagerTest, LeadsAClipBackAndTooFarBeforeItRests) {
  bool done = false;
  AnimationManager::playEaseBack(*clip, 11, 15, 1, 0.5, {*clip, [&] { done = true; }});
  seconds(0.5);
  EXPECT_EQ(clip->frame(), 11) << "waits";
  int lowest = 20, highest = 0;
  for (int i = 0; i < 58; ++i) {
    frames(1);
    lowest = std::min(lowest, clip->frame()), highest = std::max(highest, clip->frame());
  }
  EXPECT_EQ(lowest, 8);
  EXPECT_EQ(highest, 18);
  EXPECT_FALSE(done);
  seconds(0.1);
  EXPECT_EQ(clip->frame(), 15);
  EXPECT_TRUE(done);

  AnimationManager::playEaseLinear(*clip, 15, 3, 0.2);
  seconds(0.3);
  EXPECT_EQ(clip->frame(), 3);
  AnimationManager::playEaseLinear(*clip, 3, 20, 1);
  clip = nullptr;  // gone on its way
  seconds(2);
}

TEST_F(AnimationManagerTest, AShakenThingStandsWhereItWas) {
  clip->x = 40.5;
  AnimationManager::showShakeAnimation(*clip);
  EXPECT_EQ(clip->x, 43);
  seconds(0.8);
  EXPECT_EQ(clip->x, 40.5);
}
