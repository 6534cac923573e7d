#include <gtest/gtest.h>

#include "core/service/ServerQueue.h"
#include "platform/Machine.h"
#include "platform/base/Log.h"
#include "platform/net/AmfPacket.h"
#include "platform/storage/MemoryFiles.h"
#include "platform/storage/Secrets.h"
#include "server/DirectHttp.h"
#include "tests/support/AnswerTable.h"

using namespace core;
using namespace platform;

namespace {

// Takes numbered calls, while requests and replies get lost, come late, twice or broken.
struct BadServer : game::AnswerTable {
  Random random;
  bool isBad = true;
  int seen = 0;          // all calls up to this one have been here
  int acknowledged = 0;  // and the game may know it up to this one
  std::string complaint;

  explicit BadServer(uint64_t seed) : random(seed) {}

  game::Reply answer(const game::Request& request) override {
    enum { missed, lost, cut, late, broken, status, fault, error, slow, doubled, repeated, fine };
    int fate = isBad ? int(random() * (fine + 3)) : fine;
    if (fate == missed) return {.delay = INFINITY};
    _answer = {true};
    if (fate == fault) _answer = {"no", Answerer::Answer::Kind::fault};
    if (fate == error) _answer = {Value::map({{"status", "error"}})};
    game::Reply reply = AnswerTable::answer(request);
    if (fate == lost) reply.delay = INFINITY;
    if (fate == cut) reply.status = 0;
    if (fate == late) reply.delay = 90;
    if (fate == broken) reply.body.resize(reply.body.size() / 2);
    if (fate == status) reply.status = 503;
    if (fate >= slow) acknowledged = _last;
    if (fate == slow) reply.delay = 20;
    if (fate == doubled) AnswerTable::answer(request);
    if (fate == repeated) {
      auto packet = readAmfPacket(reply.body);
      packet->messages.push_back(packet->messages[0]);
      reply.body = writeAmfPacket(*packet);
    }
    return reply;
  }

 protected:
  Answerer::Answer answerTo(Question& question) override {
    _last = 0;
    for (const Value& call : question.arguments[0].items()) {
      int number = call["params"][0].whole();
      if (_last ? number != _last + 1 : number > seen + 1)
        complaint += std::to_string(number) + " came after " + std::to_string(_last ? _last : seen) + "; ";
      _last = number;
      seen = std::max(seen, number);
    }
    return _answer;
  }

 private:
  Answerer::Answer _answer;
  int _last = 0;
};

struct Killed {};

// The program may be killed at any moment while it writes.
struct DangerousFiles : MemoryFiles {
  Random random;
  double danger = 0.02;
  explicit DangerousFiles(uint64_t seed) : random(seed) {}
  Result<void> write(std::string_view name, std::span<const uint8_t> data) override {
    bool killed = random() < danger, before = random() < 0.5;
    if (killed && before) throw Killed();
    auto written = MemoryFiles::write(name, data);
    if (killed) throw Killed();
    return written;
  }
};

bool offline = false;

// One run of the game. What the player does is saved together with the call that tells of it.
struct Game {
  game::DirectHttp wire;
  StorageManager storage{"save"};
  std::shared_ptr<ServerQueue> queue;

  explicit Game(game::Service& server) : wire(server) {
    machine().http = &wire;
    storage.activeUser("anna");
    queue = make<ServerQueue>(storage, [] { return offline; });
    queue->loadCallsFromDisk({});
  }
  int done() { return storage.userData()["done"].whole(); }
  int waiting() { return int(storage.userData()["callsQueue"].size()); }
  void play() {
    int next = done() + 1;
    storage.userData().set("done", next);
    queue->enqueueCall("UserService", "play", {next});
  }
  void pass(double seconds) {
    machine().clock.advance(seconds);
    wire.poll();
  }
};

struct LostReplies : testing::TestWithParam<int> {};

}  // namespace

TEST_P(LostReplies, CostNoCall) {
  constexpr int calls = 1000;
  Random random(GetParam());
  BadServer server(GetParam() + 100);
  DangerousFiles files(GetParam() + 200);
  Secrets secrets;
  machine().files = &files;
  machine().secrets = &secrets;
  RemoteService::USERNAME = "anna";
  setLogSink([](auto...) {});

  std::unique_ptr<Game> game;
  int runs = 0;
  while (!game || game->done() < calls) {
    try {
      if (!game) {
        ServerQueue::MAX_RETRY_NO = int(random() * 4) - 1;
        game = std::make_unique<Game>(server);
        ++runs;
      }
      double dice = random();
      if (dice < 0.7)
        game->play();
      else if (dice < 0.95)
        game->pass(random() * 40);
      else if (dice < 0.99)
        offline = !offline;
      else
        throw Killed();
    } catch (Killed) {
      game = nullptr;
    }
    int dropped = game ? game->done() - game->waiting() : 0;
    ASSERT_LE(dropped, server.acknowledged);
    ASSERT_EQ(server.complaint, "");
  }
  server.isBad = offline = false;
  files.danger = 0;
  for (int i = 0; i < 10 && game->waiting(); ++i) {
    game->queue->executeCalls();
    game->pass(60);
  }
  EXPECT_EQ(game->waiting(), 0);
  EXPECT_EQ(server.complaint, "");
  EXPECT_EQ(server.seen, calls);
  EXPECT_GT(runs, 10);
}

INSTANTIATE_TEST_SUITE_P(Seeds, LostReplies, testing::Range(1, 9));
