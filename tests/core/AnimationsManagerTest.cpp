#include "core/managers/AnimationsManager.h"

#include "tests/support/World.h"

using namespace core;
using namespace platform;

namespace {

// A skeleton whose armature slides by 10 in its only second, twice as slow as its inner one turns up.
Value skeleton(const char* name, const char* armature, const char* inner) {
  Value keys = Value::list({Value::map({{"t", 0}}), Value::map({{"t", 1}, {"x", 10}})});
  Value move =
      Value::map({{"name", "move"}, {"duration", 1}, {"plays", 1}, {"bones", Value::map({{"root", keys}})}});
  Value displays = Value::list({Value::map({{"image", "leaf"}}), Value::map({{"armature", inner}})});
  return Value::map(
      {{"name", name},
       {"armatures", Value::list({Value::map(
                         {{"name", armature},
                          {"bones", Value::list({Value::map({{"name", "root"}})})},
                          {"slots", Value::list({Value::map(
                                        {{"name", "leaf"}, {"bone", "root"}, {"displays", displays}})})},
                          {"animations", Value::list({move})}})})}});
}

struct Named {
  std::string name;
};

class AnimationsManagerTest : public World {
 protected:
  void TearDown() override {
    animations->dispose();
    assets->dispose();
    animations = nullptr, assets = nullptr;
    World::TearDown();
  }
  std::shared_ptr<AssetStore> assets = make<AssetStore>();
  std::shared_ptr<AnimationsManager> animations = make<AnimationsManager>(*windowStage, *assets);
};

TEST_F(AnimationsManagerTest, BuildsAndMovesArmatures) {
  mayLog("skeleton: ?: it has no name");
  EXPECT_FALSE(animations->hasArmature("frogAnim"));
  EXPECT_FALSE(animations->createArmature("frogAnim", "anima"));
  Value frog = skeleton("frog", "frogAnim", "wingAnim");
  animations->addSkeletonData(frog);
  animations->addSkeletonData(skeleton("wing", "wingAnim", "wingAnim"));  // holds itself
  animations->addSkeletonData(Value::map({{"no", "name"}}));
  EXPECT_TRUE(animations->hadSkeletonData(frog));
  EXPECT_FALSE(animations->hadSkeletonData(Value::map()));

  auto armature = animations->createArmature("frogAnim", "anima");
  ASSERT_TRUE(armature);
  EXPECT_TRUE(armature->child("leaf")) << "from another skeleton";
  root().add(armature->display());
  Node& leaf = *armature->display()->child(0);
  armature->timeScale = 0.5;
  armature->play("move");
  engine->stop();
  seconds(1);
  EXPECT_NEAR(leaf.x, 5, 1e-6) << "by real time, also while the engine stands";
  armature->display()->dispose();
  frames(1);
  EXPECT_TRUE(armature->disposed());

  animations->removeSkeletonData(frog);
  EXPECT_FALSE(animations->hasArmature("frogAnim"));
}

TEST_F(AnimationsManagerTest, PoolsArmaturesAndKnowsItsAtlases) {
  animations->addSkeletonData(skeleton("frog", "frogAnim", ""));
  auto first = animations->getPooledArmature("frogAnim", "anima");
  first->display()->x = 5;
  first->display()->visible(false);
  animations->poolArmature(first);
  EXPECT_EQ(animations->getPooledArmature("frogAnim", "anima"), first);
  EXPECT_TRUE(first->display()->visible() && first->display()->x == 0);
  animations->poolArmature(first);
  first->display()->dispose();
  auto second = animations->getPooledArmature("frogAnim", "anima");
  EXPECT_NE(second, first) << "that one went with the view that it lay in";
  first = second;
  animations->poolArmature(first);
  animations->clearArmaturePool();
  EXPECT_TRUE(first->disposed());

  const std::vector<std::string> names{"anima", "maps"};
  const std::vector<Named> records{{"anima"}};
  EXPECT_TRUE(animations->hasTextureAtlases(std::vector<Named>()));
  animations->addTextureAtlases(names);
  EXPECT_TRUE(animations->hasTextureAtlases(records));
  animations->removeTextureAtlases(records);
  EXPECT_FALSE(animations->hasTextureAtlases(names));
}

}  // namespace
