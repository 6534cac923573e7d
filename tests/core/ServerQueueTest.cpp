#include "core/service/ServerQueue.h"

#include <gtest/gtest.h>

#include "core/events/ServiceErrorEvent.h"
#include "core/managers/TabFile.h"
#include "platform/Machine.h"
#include "platform/storage/MemoryFiles.h"
#include "platform/storage/Secrets.h"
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
    storage.activeUser("anna");
    RemoteService::USERNAME = "anna";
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
      if (question.header["userId"] != "anna") text += "@" + question.header["userId"].text();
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
  machine().clock.setEpoch(1'800'000'000'000);
  enqueue("abc");
  Value first = storage.userData()["callsQueue"][0];
  first.erase("made");  // an earlier version's
  queue->executeCalls(listener->notes());
  EXPECT_EQ(listener->answers, std::vector<Value>{Value()});
  EXPECT_EQ(sent(), "");
  offline = false;
  std::string sentBefore;
  queue->executeCalls({*listener, [&] { sentBefore = sent(); }});
  enqueue("de");
  EXPECT_EQ(sent(), "abc");
  EXPECT_EQ(first["waited"], 0) << "it may have brought an hour of lives";
  seconds(0);
  EXPECT_EQ(sentBefore, "de") << "later calls are on their way when the callback runs";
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

TEST_F(ServerQueueTest, KeepsTheCallsOfEachAccountApart) {
  ServerQueue::MAX_RETRY_NO = 0;
  auto login = [&](const char* user) {
    storage.activeUser(user);
    enqueue("-");  // too early: the server doesn't know yet
    EXPECT_EQ(sent(), "");
    RemoteService::USERNAME = user;
    queue->loadCallsFromDisk(listener->notes());
  };
  storage.activeUser(StorageManager::UNIDENTIFIED_ACCOUNT);
  RemoteService::USERNAME.clear();
  enqueue("a");
  answer({lost, lost, {.value = true, .delay = 5}, good});
  login("anna");
  EXPECT_EQ(sent(), "a-");  // what was done before the first login goes along
  seconds(0);
  login("ben");
  EXPECT_EQ(sent(), "-@ben");
  seconds(0);
  login("anna");
  EXPECT_EQ(sent(), "a--");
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

TEST_F(ServerQueueTest, ATabLeavesThePhonesStoreAlone) {
  MemoryFiles files;
  machine().files = &files;
  {
    StorageManager phone("store");
    phone.activeUser("ben");
  }
  openTabFile("store");
  EXPECT_EQ(StorageManager("store").activeUser(), "ben");
}

TEST_F(ServerQueueTest, TabsLoseNoCallAndCountNoneTwice) {
  MemoryFiles files;
  Secrets secrets;
  machine().files = &files;
  machine().secrets = &secrets;
  struct Tab {
    StorageManager storage{openTabFile("store")};
    std::shared_ptr<ServerQueue> queue;
    Tab() {
      storage.activeUser("anna");
      queue = make<ServerQueue>(storage, [] { return offline; });
      machine().clock.advance(1);
    }
    void play(const char* method) { queue->enqueueCall("S", method); }
  };
  offline = true;
  Tab first, second;
  first.play("a");
  second.play("b");
  for (Tab* tab : {&first, &second}) {
    int steps = tab == &first ? 1 : 2;
    tab->storage.userData().set("egl", Value::map({{"history", Value::list({steps})}}));
    tab->storage.flushData();
  }
  second.storage.userData().set("music", false);
  second.storage.flushData();
  Tab third;  // which can't know that the others are still at work
  first.play("c");
  Tab fourth;
  EXPECT_EQ(fourth.storage.userData()["music"], false);
  EXPECT_EQ(fourth.storage.userData()["egl"]["history"], Value::list({2})) << "records aren't mixed";

  auto accounts = std::move(*game::Accounts::open(""));
  game::Player anna = accounts->addMember("anna");
  std::string done;
  for (Tab* tab : {&third, &second, &fourth, &first}) {
    Value calls = tab->storage.userData()["callsQueue"];
    for (const Value& call : calls.items())
      if (accounts->isNewCall(anna, call["id"].text())) done += call["method"].text();
  }
  std::ranges::sort(done);
  EXPECT_EQ(done, "abc");
}
