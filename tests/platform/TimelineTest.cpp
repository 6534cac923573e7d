#include "platform/animation/ClipLibrary.h"
#include "platform/animation/TimelineClip.h"
#include "platform/display/Image.h"
#include "platform/display/TextField.h"
#include "tests/support/AssetFiles.h"
#include "tests/support/World.h"

using namespace platform;

namespace {

// Ten frames a second. "lamp" blinks within "house", whose door comes on frame 3 and whose cat is there in
// two forms, one at a time.
constexpr const char* house = R"({"clips": [
  {"name": "lamp", "fps": 10, "frames": 2, "layers": [{"name": "on", "image": "dot", "keys": [{"f": 2}]}]},
  {"name": "house", "fps": 10, "frames": 10, "parts": {"open": [3, 6], "shut": [7, 10]}, "layers": [
    {"name": "wall", "image": "dot", "pivotX": 1, "keys": [{"f": 1}, {"f": 3, "x": 20}, {"f": 7, "x": 100}]},
    {"name": "cat", "clip": "lamp", "keys": [{"f": 1}, {"f": 3, "hidden": true}]},
    {"name": "cat", "clip": "lamp", "keys": [{"f": 3, "alpha": 0.5}, {"f": 7, "hidden": true}, {"f": 8, "hidden": false}]},
    {"name": "sign", "text": "5", "style": {"size": 20, "color": 255, "width": 50, "height": 30},
     "keys": [{"f": 1, "x": 7}]}]}]})";

FileBytes pack(std::string_view clips, std::string_view texture = textureFile(4, 1)) {
  std::string file = clipFile(clips, texture);
  return FileBytes(Bytes(file.begin(), file.end()));
}

Result<bool> load(ClipLibrary& library, size_t bytes, int* steps = nullptr) {
  Result<bool> done = false;
  for (int i = 1; done && !*done; ++i) {
    done = library.load(bytes);
    if (steps) *steps = i;
  }
  return done;
}

struct Ear : Owner {
  int heard = 0;
  void onComplete() { ++heard; }
};

class TimelineTest : public World {
 protected:
  std::shared_ptr<TimelineClip> make(const char* name) {
    if (!library) {
      library = *ClipLibrary::open(pack(house), "house.zip");
      load(*library, 1000);
    }
    auto clip = library->make(name);
    clip->on<&Ear::onComplete>(TimelineClip::COMPLETE, *ear);
    return clip;
  }
  void TearDown() override {
    ear = nullptr;
    World::TearDown();
  }
  std::shared_ptr<ClipLibrary> library;
  std::shared_ptr<Ear> ear = platform::make<Ear>();
};

}  // namespace

TEST_F(TimelineTest, PlaysItsPartsOnDisplayOrNot) {
  auto clip = make("house");
  Node& wall = *clip->child("wall");
  seconds(0.1);
  EXPECT_NEAR(wall.x, 10, 1e-3) << "moves between its frames";
  seconds(1.2);
  EXPECT_EQ(clip->frame(), 4) << "has gone round";
  EXPECT_EQ(ear->heard, 0);

  clip->playOnce("open");
  EXPECT_EQ(clip->frame(), 3);
  seconds(0.38);
  EXPECT_EQ(ear->heard, 0);
  seconds(0.05);
  EXPECT_EQ(ear->heard, 1);
  EXPECT_EQ(clip->frame(), 6);
  EXPECT_EQ(wall.x, 80) << "never moves on into the next part";
  clip->playOnce();
  seconds(1);
  EXPECT_EQ(clip->frame(), 10);
  clip->playOnce("no such part");
  seconds(0.1);
  EXPECT_EQ(ear->heard, 3) << "who waits for the end gets one";

  const std::pair<int, int> frames[] = {{0, 1}, {5, 5}, {99, 10}, {-3, 1}};
  for (auto [wanted, shown] : frames) {
    clip->stop(wanted);
    EXPECT_EQ(clip->frame(), shown);
  }
  clip->stop("shut");
  seconds(1);
  EXPECT_EQ(clip->frame(), 7);
  EXPECT_EQ(wall.x, 100);
}

TEST_F(TimelineTest, HoldsWhatIsToBeSeenOnAFrame) {
  auto clip = make("house");
  clip->stop(1);
  auto sign = std::dynamic_pointer_cast<TextField>(clip->child("sign"));
  ASSERT_TRUE(sign);
  sign->text("12");
  auto cat = std::dynamic_pointer_cast<TimelineClip>(clip->child("cat"));
  ASSERT_TRUE(cat);
  EXPECT_EQ(clip->count(), 3);
  seconds(0.1);
  EXPECT_EQ(cat->frame(), 2) << "clips inside go on while theirs stands";
  clip->stop(3);
  EXPECT_NE(clip->child("cat"), cat);
  EXPECT_EQ(clip->child("cat")->alpha, 0.5);
  EXPECT_EQ(clip->indexOf(*clip->child("cat")), 1) << "between wall and sign";
  clip->stop(7);
  EXPECT_FALSE(clip->child("cat"));
  clip->stop(9);
  EXPECT_TRUE(clip->child("cat"));
  EXPECT_EQ(sign->text(), "12");

  clip->playOnce("", false);
  cat->on<&Ear::onComplete>(TimelineClip::COMPLETE, *ear);
  seconds(0.2);
  EXPECT_EQ(ear->heard, 1) << "it plays once as well";
  clip->playOnce();
  seconds(0.05);
  clip->stopAll();
  seconds(0.1);
  EXPECT_EQ(cat->frame(), 1);
  EXPECT_NE(make("house")->child("sign"), sign) << "a new one each time";
}

TEST_F(TimelineTest, PicturesComeBitByBitAndAgainAfterALostContext) {
  auto opened = ClipLibrary::open(pack(house), "a.zip");
  ASSERT_TRUE(opened) << opened.error();
  library = *opened;
  int steps = 0;
  ASSERT_TRUE(load(*library, 16, &steps));
  EXPECT_GT(steps, 1);
  EXPECT_EQ(library->picture("dot").width, 2);
  EXPECT_FALSE(library->make("garden"));
  EXPECT_EQ(renderer.filled, 1);
  ASSERT_TRUE(library->restore());
  ASSERT_TRUE(load(*library, 1000));
  EXPECT_EQ(renderer.filled, 2);
  EXPECT_EQ(renderer.textures, 1) << "the same one";
}

TEST_F(TimelineTest, RefusesWhatCantBeShown) {
  const std::pair<const char*, const char*> cases[] = {
      {"{", "clips.json: line 1, character 2: "},
      {"{}", "clips: ?: there are none"},
      {R"({"clips": [{"name": "a", "fps": 0}]})", "clips: a: the frame rate"},
      {R"({"clips": [{"name": "a", "frames": 4, "parts": {"p": [2, 5]}}]})", "clips: a: the part p"},
      {R"({"clips": [{"name": "a", "layers": [{"clip": "b"}]}]})", "clips: b: there is no such clip"},
      {R"({"clips": [{"name": "a", "layers": [{"clip": "b"}]}, {"name": "b", "layers": [{"clip": "a"}]}]})",
       "lies too deep"}};
  for (auto [clips, error] : cases) {
    auto library = ClipLibrary::open(pack(clips), "bad.zip");
    ASSERT_FALSE(library) << clips;
    EXPECT_TRUE(library.error().starts_with("bad.zip: ")) << library.error();
    EXPECT_NE(library.error().find(error), std::string::npos) << library.error();
  }
  EXPECT_EQ(ClipLibrary::open(FileBytes(), "none").error(),
            "none: zip: this is no zip archive, or its end is missing");
  auto damaged =
      ClipLibrary::open(pack(R"({"clips": [{"name": "a"}]})", textureFile(4, 1).substr(0, 18)), "half.zip");
  EXPECT_EQ(load(**damaged, 1000).error(), "half.zip: atlas.webp: the texture's pixels aren't all there");
}
