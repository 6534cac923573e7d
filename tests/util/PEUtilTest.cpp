#include "util/PEUtil.h"

#include "controller/SetupMap.h"
#include "tests/support/GameWorld.h"

using namespace platform;
using game::PEUtil;
using game::SetupMap;

namespace {

class PEUtilTest : public GameWorld {
 protected:
  std::shared_ptr<Particles> show(double duration, bool faded, double delay) {
    return PEUtil::show(root(), SetupMap::starPex, {}, duration, {10, 20}, faded, delay);
  }
};

}  // namespace

TEST_F(PEUtilTest, FadesInShinesAndGoes) {
  auto ps = show(2, true, 1);
  seconds(0.95);
  EXPECT_EQ(ps->count(), 0);
  EXPECT_EQ(ps->alpha, 0);
  seconds(0.4);
  EXPECT_GT(ps->count(), 0);
  EXPECT_EQ(ps->alpha, 1);
  seconds(1.7);
  EXPECT_EQ(ps->alpha, 1);
  seconds(0.4);
  EXPECT_LT(ps->alpha, 1);
  EXPECT_FALSE(ps->disposed());
  seconds(0.2);
  EXPECT_TRUE(ps->disposed());
}

TEST_F(PEUtilTest, AllGoAtOnceWhenTheScreenChanges) {
  auto endless = show(-1, false, 0), waiting = show(1, true, 5), cleaned = show(-1, false, 0);
  seconds(10 / 60.);
  PEUtil::cleanPS(cleaned.get());
  PEUtil::cleanPS(nullptr);
  EXPECT_FALSE(cleaned->disposed()) << "fades first";
  EXPECT_GT(endless->count(), 0);
  PEUtil::cleanAllCurrent();
  for (const auto& ps : {endless, waiting, cleaned}) EXPECT_TRUE(ps->disposed());
  seconds(6);
}
