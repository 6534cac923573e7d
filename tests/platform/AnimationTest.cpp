#include "platform/animation/Armature.h"
#include "platform/animation/MovieClip.h"
#include "platform/animation/Particles.h"
#include "tests/support/World.h"

using namespace platform;

namespace {

struct Ear : Owner {
  std::string heard;
  void onComplete() { heard += "!"; }
  void onPlayed(const Armature::Played& played) { heard += played.animation; }
};

Value key(double time, double x, const char* ease = "linear") {
  return Value::map({{"t", time}, {"x", x}, {"ease", ease}});
}

Value walker() {
  Value move = Value::map({{"name", "move"},
                           {"duration", 1},
                           {"plays", 1},
                           {"bones", Value::map({{"arm", Value::list({key(0, 0), key(1, 10)})}})}});
  Value idle = Value::map({{"name", "idle"},
                           {"duration", 0.5},
                           {"fade", 0.5},
                           {"bones", Value::map({{"arm", Value::list({key(0, 100)})}})}});
  Value bones = Value::list({Value::map({{"name", "body"}, {"x", 5}, {"scaleX", 2}}),
                             Value::map({{"name", "arm"}, {"parent", "body"}, {"x", 1}})});
  Value slots =
      Value::list({Value::map({{"name", "arm"},
                               {"bone", "arm"},
                               {"displays", Value::list({Value::map({{"image", "arm"}, {"pivotX", 3}})})}})});
  return Value::map({{"name", "walker"},
                     {"armatures", Value::list({Value::map({{"name", "walkerAnim"},
                                                            {"bones", bones},
                                                            {"slots", slots},
                                                            {"animations", Value::list({move, idle})}})})}});
}

}  // namespace

using Animation = World;

TEST_F(Animation, ClipsPlayTheirFramesAndEmptyOnesEndToo) {
  auto ear = make<Ear>();
  std::vector<Region> pictures;
  for (int i = 1; i <= 3; ++i)
    pictures.push_back(Region(renderer.texture(i, i, Texture::Kind::colour, nullptr)));
  auto clip = root().add(make<MovieClip>(pictures, 10)),
       empty = root().add(make<MovieClip>(std::vector<Region>(), 10));
  for (auto& each : {clip, empty}) {
    each->loop = false;
    each->on<&Ear::onComplete>(MovieClip::COMPLETE, *ear);
    each->play();
  }
  frames(1);
  EXPECT_EQ(ear->heard, "!") << "the empty one, at once";
  seconds(0.15);
  EXPECT_EQ(clip->frame(), 1);
  seconds(0.2);
  EXPECT_EQ(ear->heard, "!!");
  EXPECT_EQ(clip->frame(), 2);
  clip->backwards = clip->loop = true;
  clip->play();
  seconds(0.35);
  EXPECT_EQ(clip->frame(), 2) << "went round";
  EXPECT_EQ(ear->heard, "!!!") << "and says so";
}

TEST_F(Animation, ArmaturesMoveBlendAndTellOnlyOfPlaysThatEnd) {
  auto data = SkeletonData::read(walker());
  ASSERT_TRUE(data) << data.error();
  auto skeleton = std::make_shared<SkeletonData>(*data);
  auto armature =
      make<Armature>(skeleton, skeleton->armatures[0], nullptr, [](const std::string&) { return nullptr; });
  auto ear = make<Ear>();
  armature->on<&Ear::onPlayed>(Armature::COMPLETE, *ear);
  Node& arm = *armature->display()->child(0);
  EXPECT_EQ(arm.x, 7) << "5 + 2 x 1";
  armature->play("move");
  armature->advance(0.5);
  EXPECT_EQ(arm.x, 17);
  armature->play("move");
  armature->advance(0.9);
  EXPECT_EQ(ear->heard, "");
  armature->advance(0.2);
  EXPECT_EQ(ear->heard, "move");
  EXPECT_EQ(arm.x, 27) << "stands at its end";
  armature->play("idle");
  EXPECT_EQ(arm.x, 27);
  armature->advance(0.25);
  EXPECT_EQ(arm.x, 117) << "half way between the two";
  armature->advance(60);
  EXPECT_TRUE(armature->playing());

  Value broken = walker();
  Value slots = broken["armatures"][0]["slots"][0];
  slots.set("bone", "tail");
  EXPECT_EQ(SkeletonData::read(broken).error(), "skeleton: walkerAnim.arm: there is no bone tail");
  armature->dispose();
}

TEST_F(Animation, ParticlesLiveOnAfterTheEmittingHasEnded) {
  auto ear = make<Ear>();
  auto particles = root().add(make<Particles>(
      ParticleDefinition::read(Value::map({{"rate", 60}, {"life", 0.5}, {"speed", 100}, {"max", 20}})),
      Region()));
  particles->on<&Ear::onComplete>(Particles::COMPLETE, *ear);
  particles->start(0.1);
  seconds(0.3);
  EXPECT_NEAR(particles->count(), 6, 1);
  EXPECT_EQ(root().width(), 0);
  seconds(0.5);
  EXPECT_EQ(particles->count(), 0);
  EXPECT_EQ(ear->heard, "!");

  particles->definition = ParticleDefinition::read(Value::map({{"rate", 1e300}, {"max", 20}}));
  particles->start();
  frames(1);
  EXPECT_EQ(particles->count(), 20) << "as many as there may be, whatever the data ask for";
}
