#include "core/service/ServerQueue.h"

#include <gtest/gtest.h>

#include "core/events/ServiceErrorEvent.h"
#include "platform/Machine.h"
#include "server/Accounts.h"
#include "server/DirectHttp.h"
#include "tests/support/AnswerTable.h"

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

struct ServerQueueTest : testing::Test {
  game::AnswerTable table;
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

TEST_F(ServerQueueTest, OnlyOurOwnServerHearsOfPurchases) {
  answer({good});
  for (bool isOurs : {false, true}) {
    offline = true;  // nobody knows yet whose it is
    queue->enqueueCall("UserService", "purchaseProduct", {"4"});
    enqueue("a");
    offline = false;
    storage.serverChecksCalls(isOurs);
    queue->executeCalls();
    EXPECT_EQ(sent(), isOurs ? "purchaseProducta" : "a");
    seconds(0);
    EXPECT_FALSE(queue->hasCallsInQueue());
  }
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
    storage.activeUser(user);
    queue = make<ServerQueue>(
        storage, [] { return offline; }, true);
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

TEST_F(ServerQueueTest, TwoTabsCountNoCallTwice) {
  auto accounts = std::move(*game::Accounts::open(""));
  game::Player anna = accounts->addMember("anna");
  offline = true;
  std::vector<std::string> ids;
  for (int tab = 0; tab < 2; ++tab, machine().clock.advance(1)) {
    queue = make<ServerQueue>(
        storage, [] { return offline; }, true);
    enqueue("a");
    ids.push_back(storage.userData()["callsQueue"][tab]["id"].text());
    EXPECT_TRUE(accounts->isNewCall(anna, ids[tab]));
  }
  EXPECT_FALSE(accounts->isNewCall(anna, ids[0])) << "the answer was lost";
}
