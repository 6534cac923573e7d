#include "core/service/ServerQueue.h"

#include <gtest/gtest.h>

#include "core/events/ServiceErrorEvent.h"
#include "platform/Machine.h"
#include "platform/storage/MemoryFiles.h"
#include "platform/storage/Secrets.h"
#include "server/AnswerTable.h"
#include "server/DirectHttp.h"

using namespace core;
using namespace platform;
using Kind = game::AnswerTable::Answer::Kind;

namespace {

const game::AnswerTable::Answer good{true}, bad{Value::map({{"status", "error"}})}, lost{"", Kind::half};

struct Listener : Owner {
  int failures = 0;
  std::vector<Value> answers;

  void onFailure() { ++failures; }
  ServerQueue::Callback notes() {
    return {*this, [this](const Value& answer) { answers.push_back(answer); }};
  }
};

// Refuses whatever comes together with a call that it doesn't know.
struct StrictServer : game::AnswerTable {
  std::string unknown, taken;

 protected:
  Answer answerTo(Question& question) override {
    std::string methods;
    for (const Value& call : question.arguments[0].items()) methods += call["method"].text();
    if (methods.find_first_of(unknown) != methods.npos)
      return {Value::map({{"code", "Server.ResourceUnavailable"}}), Kind::fault};
    if (!unknown.empty()) taken += methods;
    return AnswerTable::answerTo(question);
  }
};

struct ServerQueueTest : testing::Test {
  StrictServer table;
  game::DirectHttp wire{table};
  Dispatcher root;
  StorageManager storage;
  std::shared_ptr<Listener> listener = make<Listener>();
  std::shared_ptr<ServerQueue> queue = make<ServerQueue>(storage, [] { return offline; });
  inline static bool offline = false;

  ServerQueueTest() {
    machine().http = &wire;
    RemoteService::SERVICES_GATEWAY = "http://server/gateway";
    RemoteService::GLOBAL_ERROR_DISPATCHER = &root;
    root.on<&Listener::onFailure>(ServiceErrorEvent::SERVICE_CALL_RETRY_FAILURE, *listener);
    ServerQueue::SHOW_CALL_FAILED_ERROR = true;
  }
  void restart() {
    machine().clock.advance(1);
    queue = make<ServerQueue>(storage, [] { return offline; });
    queue->executeCalls();
    wire.poll();
  }
  void enqueue(std::string_view methods) {
    for (char method : methods) queue->enqueueCall("S", std::string(1, method), {1});
  }
  void answer(std::vector<game::AnswerTable::Answer> answers) {
    table.set("CallsService.processCalls", std::move(answers));
  }
  // What was sent since the last time: the methods of each batch, and in whose name.
  std::string sent() {
    std::string text;
    for (const auto& question : table.takeQuestions()) {
      text += text.empty() ? "" : " ";
      for (const Value& call : question.arguments[0].items()) text += call["method"].text();
      if (!question.header["userId"].isNone()) text += "@" + question.header["userId"].text();
    }
    return text;
  }
  void seconds(double time) {
    machine().clock.advance(time);
    wire.poll();
  }
};

}  // namespace

TEST_F(ServerQueueTest, SendsAllThatWaitsInOneBatch) {
  answer({good});
  offline = true;
  enqueue("abc");
  queue->executeCalls(listener->notes());
  EXPECT_EQ(listener->answers, std::vector<Value>{Value()});
  EXPECT_EQ(sent(), "");
  offline = false;
  std::string sentBefore;
  queue->executeCalls({*listener, [&] { sentBefore = sent(); }});
  enqueue("de");
  EXPECT_EQ(sent(), "abc");
  seconds(0);
  EXPECT_EQ(sentBefore, "de") << "whoever waits may ask for what all of them have changed";
  seconds(0);
  EXPECT_FALSE(queue->hasCallsInQueue());
}

TEST_F(ServerQueueTest, RetriesOnItsScheduleAndDropsNothing) {
  struct Case {
    int most;
    std::vector<double> delays;
    int failures;
  };
  for (const auto& [most, delays, failures] :
       {Case{3, {1, 1, 2, 3, 5, 10, 10, 10}, 1}, {0, {}, 1}, {-1, {1, 1, 2, 3, 5, 10, 10, 10}, 0}}) {
    ServerQueue::MAX_RETRY_NO = most;
    listener->failures = 0;
    answer({bad, lost});
    enqueue("a");
    wire.poll();
    EXPECT_EQ(sent(), "a");
    for (double delay : delays) {
      seconds(delay - 0.01);
      EXPECT_EQ(sent(), "") << delay;
      seconds(0.01);
      EXPECT_EQ(sent(), "a") << delay;
    }
    EXPECT_EQ(listener->failures, failures);
    answer({good});
    enqueue("b");  // goes along with the next try
    seconds(10), seconds(0);
    EXPECT_EQ(sent(), "ab");
    EXPECT_FALSE(queue->hasCallsInQueue());
  }
}

TEST_F(ServerQueueTest, ACallThatIsRefusedHoldsNoOtherUp) {
  answer({good});
  table.unknown = "xy";
  for (int most : {0, 3}) {
    ServerQueue::MAX_RETRY_NO = most;
    listener->failures = 0;
    table.taken.clear();
    offline = true;
    enqueue("abxcydef");
    offline = false;
    for (int i = 0; i < 10; ++i) {  // now and then there is something new
      enqueue("-");
      for (int j = 0; j < 60; ++j) seconds(1);
    }
    EXPECT_EQ(table.taken, "abcdef----------") << most;
    EXPECT_LE(listener->failures, 4) << most;
    EXPECT_FALSE(queue->hasCallsInQueue());
    std::string unknown = std::exchange(table.unknown, "-");
    table.taken.clear();
    restart();
    EXPECT_EQ(table.taken, "xy") << "nothing is lost";
    table.unknown = unknown;
    table.taken.clear();
    offline = true;
    enqueue("xxxxxxxxxxxxab");  // it seems to refuse them all
    offline = false;
    for (int start = 0; start < 2; ++start) {
      EXPECT_EQ(table.taken, "") << most;
      restart();
      for (int i = 0; i < 100; ++i) queue->executeCalls(), seconds(1);
    }
    EXPECT_EQ(table.taken, "ab") << most;
    table.unknown = "-";
    restart();
    EXPECT_FALSE(queue->hasCallsInQueue());
    table.unknown = unknown;
  }
}

TEST_F(ServerQueueTest, WhoRefusesThemAllIsLeftAlone) {
  table.unknown = "a";
  answer({good});
  for (int most : {0, 3}) {
    ServerQueue::MAX_RETRY_NO = most;
    offline = true;
    enqueue(std::string(200, 'a'));
    offline = false;
    for (int i = 0; i < 300; ++i) {
      if (i % 100 == 0) enqueue("a");
      seconds(1);
    }
    EXPECT_LE(table.takeQuestions().size(), 25u);
    RemoteService::PASSWORD += "new";  // the game was started anew, or somebody else speaks
    table.unknown = "-";
    queue->loadCallsFromDisk({});
    seconds(0);
    restart();
    EXPECT_EQ(table.taken, std::string(203, 'a'));
    table.taken.clear();
    table.unknown = "a";
  }
}

// The server takes a call with a lower number than the one before for an old one.
TEST_F(ServerQueueTest, NumbersRiseInTheOrderOfTheCalls) {
  Value old = Value::list({Value::map({{"method", "a"}, {"params", Value::list()}})}),
        refused = Value::list({Value::map({{"method", "b"}, {"id", "run-7"}, {"params", Value::list()}})});
  storage.serverChecksCalls(true);
  storage.userData().set("callsQueue", old);  // of an earlier version
  storage.userData().set("refusedCalls", Value::map({{"run", "run"}, {"calls", refused}}));
  answer({good});
  offline = true;
  enqueue("cd");
  offline = false;
  queue->executeCalls();
  auto questions = table.takeQuestions();
  ASSERT_EQ(questions.size(), 1u);
  std::string text;
  for (const Value& call : questions[0].arguments[0].items()) {
    const std::string& id = call["id"].text();
    text += call["method"].text() + id.substr(id.rfind('-')) + " ";
  }
  EXPECT_EQ(text, "a-1 b-2 c-3 d-4 ");
}

TEST_F(ServerQueueTest, KeepsTheCallsOfEachAccountApart) {
  ServerQueue::MAX_RETRY_NO = 0;
  auto login = [&](const char* user) {
    storage.activeUser(user);
    enqueue("-");  // too early: the server doesn't know yet
    EXPECT_EQ(sent(), "");
    RemoteService::USERNAME = user;
    queue->loadCallsFromDisk(listener->notes());
  };
  offline = true;
  enqueue("a");
  offline = false;
  answer({lost, lost, {.value = true, .delay = 5}, good});
  login("anna");
  EXPECT_EQ(sent(), "a-@anna");  // what was done before the first login goes along
  seconds(0);
  login("ben");
  EXPECT_EQ(sent(), "-@ben");
  seconds(0);
  login("anna");
  EXPECT_EQ(sent(), "a--@anna");
  login("ben");
  EXPECT_EQ(sent(), "");  // one at a time
  EXPECT_EQ(listener->answers.size(), 2u);
  seconds(5);
  EXPECT_EQ(sent(), "--@ben");
  seconds(0);
  EXPECT_EQ(listener->answers.size(), 4u);
  Value users = storage.data()["users"];
  for (const auto& [user, data] : users.entries()) EXPECT_EQ(data["callsQueue"].size(), 0u) << user;
}

TEST_F(ServerQueueTest, InThePageItBelongsToWhoeverSpeaksToTheServer) {
  auto open = [&](const char* user) {
    RemoteService::USERNAME = user;
    queue = make<ServerQueue>(
        storage, [] { return offline; }, false);
  };
  offline = true;
  open("anna");
  enqueue("a");
  offline = false;
  answer({good, good});
  open("ben");
  queue->loadCallsFromDisk({});
  EXPECT_FALSE(queue->hasCallsInQueue());
  EXPECT_EQ(sent(), "");
  open("anna");
  queue->loadCallsFromDisk({});
  EXPECT_EQ(sent(), "a@anna");
}

TEST(LongQueue, IsWrittenInPartsAndReadBackWhole) {
  MemoryFiles files;
  Secrets secrets;
  machine().files = &files;
  machine().secrets = &secrets;
  auto numbers = [](StorageManager& storage) {
    std::vector<int> all;
    Value queue = storage.userData()["callsQueue"];
    for (const Value& call : queue.items()) all.push_back(call["params"][0].whole());
    return all;
  };
  std::vector<int> expected;
  for (int run = 0; run < 3; ++run) {
    StorageManager storage("player");
    EXPECT_EQ(numbers(storage), expected);
    auto queue = make<ServerQueue>(storage, [] { return true; });
    for (int i = 0; i < 70; ++i) {
      expected.push_back(int(expected.size()));
      queue->enqueueCall("S", "m", {expected.back()});
    }
    machine().clock.advance(1);
  }
  EXPECT_LT(files.read("player")->size(), 4000u) << "each call writes this anew";
  StorageManager storage("player");
  EXPECT_EQ(numbers(storage), expected);
  std::string part = "calls-" + storage.userData()["callsQueue"][0]["id"].text() + "-50";
  EXPECT_TRUE(files.exists(part));
  storage.userData().set("callsQueue", Value::list());
  storage.flushData();
  EXPECT_FALSE(files.exists(part)) << "what has been answered is gone";
}
