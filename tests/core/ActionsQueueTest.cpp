#include "core/utils/ActionsQueue.h"

#include "tests/support/World.h"

using namespace core;
using namespace platform;

namespace {

class ActionsQueueTest : public World {
 protected:
  ActionsQueue::Action note(char sign) {
    return {root(), [this, sign] { heard += sign; }};
  }
  void push(std::string_view signs) {
    for (char sign : signs) queue->pushAction(note(sign));
  }
  void TearDown() override {
    queue = nullptr;
    World::TearDown();
  }
  std::string heard;
  std::shared_ptr<ActionsQueue> queue = make<ActionsQueue>(note('.'));
};

TEST_F(ActionsQueueTest, RunsStepsInTurn) {
  queue->executeFirst();
  EXPECT_EQ(heard, "") << "nothing ends where nothing was";
  push("bcde");
  queue->unshiftAction(note('a'));
  queue->popAction();
  queue->executeAction(9);
  queue->executeLast();
  queue->reverseActions();
  queue->executeNext();
  EXPECT_EQ(heard, "dc");
  queue->shiftAction();
  EXPECT_EQ(queue->actionsNo(), 1);
  EXPECT_TRUE(queue->nextAction()) << "as it was at the call";
  queue->pushAction({root(), [this] { push("x"); }});
  queue->instantExecution(note('!'));
  EXPECT_EQ(heard, "dcax!");
  queue->lastCalledAction()();
  EXPECT_EQ(heard, "dcax!x");
  queue->pushAction({root(), [this] { queue = nullptr; }});
  queue->executeNext();
}

TEST_F(ActionsQueueTest, RunsByTimerAndByEvent) {
  push("abc");
  queue->delayedExecution(0.5);
  push("d");
  seconds(1.2);
  EXPECT_EQ(heard, "ab");
  seconds(2);
  EXPECT_EQ(heard, "abc") << "as many ticks as there were actions";
  static constexpr EventType<> NEXT{"next"};
  push("e");
  queue->eventExecution(root(), NEXT);
  EXPECT_EQ(heard, "abcd");
  root().send(NEXT);
  EXPECT_EQ(heard, "abcde.");
  push("f");
  root().send(NEXT);
  EXPECT_EQ(heard, "abcde.") << "it no longer listens";
}

}  // namespace
