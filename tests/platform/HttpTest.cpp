#include "platform/net/Http.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

#include <thread>

#include "platform/Machine.h"
#include "platform/net/RemoteConnection.h"
#include "server/DirectHttp.h"
#include "server/HttpServer.h"
#include "tests/support/AnswerTable.h"

using namespace platform;
using Kind = game::AnswerTable::Answer::Kind;

namespace {

// Notes every answer as a line.
struct Listener : Owner {
  std::vector<std::string> heard;

  void send(Http& http, HttpRequest request) {
    request.done = {*this,
                    [this](HttpReply& reply) { heard.push_back("done " + std::string(reply.text())); }};
    request.failed = {*this, [this](const HttpError& error) {
                        heard.push_back("failed " + std::to_string(int(error.kind)));
                      }};
    size_t before = heard.size();
    http.send(std::move(request));
    EXPECT_EQ(heard.size(), before) << "answers come later";
  }
};

const std::string byStatus = "failed 0", bySecurity = "failed 1", byIo = "failed 2";

// Breaks off in the middle of its answer, or never begins one.
struct BadServer {
  int socket = ::socket(AF_INET, SOCK_STREAM, 0);
  std::string address;
  std::thread answering;

  explicit BadServer(bool answers) {
    sockaddr_in where{};
    socklen_t size = sizeof where;
    where.sin_family = AF_INET;
    where.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    auto at = reinterpret_cast<sockaddr*>(&where);
    EXPECT_TRUE(bind(socket, at, size) == 0 && listen(socket, 1) == 0 && getsockname(socket, at, &size) == 0);
    address = "http://127.0.0.1:" + std::to_string(ntohs(where.sin_port));
    if (answers) answering = std::thread([this] { breakOff(accept(socket, nullptr, nullptr)); });
  }
  ~BadServer() {
    if (answering.joinable()) answering.join();
    close(socket);
  }
  static void breakOff(int connection) {
    std::string_view half = "HTTP/1.1 200 \r\nContent-Length: 100\r\n\r\nhalf";
    char request[1000];
    EXPECT_GT(recv(connection, request, sizeof request, 0), 0);
    EXPECT_EQ(send(connection, half.data(), half.size(), 0), ssize_t(half.size()));
    close(connection);
  }
};

// A real server and a real client, both turned by this one thread.
struct HttpTest : testing::Test {
  game::AnswerTable table;
  std::unique_ptr<game::HttpServer> server = std::move(*game::HttpServer::open(table));
  std::unique_ptr<Http> http = makeHttp();
  std::shared_ptr<Listener> listener = make<Listener>();

  void wait(size_t answers) {
    for (int i = 0; i < 2000 && listener->heard.size() < answers; ++i) {
      server->poll(5);
      http->poll();
    }
    EXPECT_EQ(listener->heard.size(), answers);
  }
};

}  // namespace

TEST_F(HttpTest, SendsFormsAndQueriesOnce) {
  table.set("/form", {{"ok"}});
  listener->send(
      *http,
      {.address = server->address() + "/form?a=1",
       .variables = Value::map({{"isGuest", true}, {"uid", 12}, {"half", 0.5}, {"name", "Zoë & co"}})});
  wait(1);
  listener->send(*http, {.address = server->address() + "/form",
                         .method = HttpRequest::Method::get,
                         .variables = Value::map({{"q", "a b"}})});
  wait(2);
  listener->send(*http, {.address = server->address() + "/form"});
  wait(3);
  EXPECT_EQ(listener->heard, std::vector<std::string>(3, "done ok"));
  auto asked = table.takeQuestions();
  ASSERT_EQ(asked.size(), 3u);
  EXPECT_EQ(
      asked[0].arguments,
      Value::map({{"a", "1"}, {"isGuest", "true"}, {"uid", "12"}, {"half", "0.5"}, {"name", "Zoë & co"}}));
  EXPECT_EQ(asked[1].arguments, Value::map({{"q", "a b"}}));
  EXPECT_EQ(asked[2].arguments, Value::map());
}

TEST_F(HttpTest, EveryFailureEndsInOneCallLater) {
  for (bool answers : {true, false}) {
    BadServer bad(answers);
    listener->send(*http, {.address = bad.address, .timeLimit = 0.3});
    wait(1);
    EXPECT_EQ(std::exchange(listener->heard, {}), std::vector{byIo});
  }
  table.set("/x", {{"", Kind::status}, {std::string(100000, 'x')}});
  listener->send(*http, {.address = server->address() + "/x"});
  wait(1);
  EXPECT_EQ(std::exchange(listener->heard, {}), std::vector{byStatus});
  EXPECT_EQ(table.takeQuestions().size(), 1u);

  listener->send(*http, {.address = server->address() + "/x", .mostBytes = 1000});
  listener->send(*http, {.address = "file:///etc/passwd"});
  listener->send(*http, {.address = "nonsense"});
  listener->send(*http, {.address = "http://127.0.0.1:1/"});
  wait(4);
  std::ranges::sort(listener->heard);
  EXPECT_EQ(listener->heard, (std::vector{bySecurity, byIo, byIo, byIo}));

  listener->heard.clear();
  listener->send(*http, {.address = server->address() + "/x"});
  listener->dispose();
  for (int i = 0; i < 20; ++i) server->poll(2), http->poll();
  EXPECT_TRUE(listener->heard.empty());
}

TEST_F(HttpTest, AsksManyAtOnceOfAServerInItsOwnThread) {
  table.set("/x", {{"ok"}});
  server->runInThread();
  for (int i = 0; i < 30; ++i) listener->send(*http, {.address = server->address() + "/x"});
  for (int i = 0; i < 5000 && listener->heard.size() < 30; ++i) {
    http->poll();
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  EXPECT_EQ(listener->heard, std::vector<std::string>(30, "done ok"));
  EXPECT_EQ(table.takeQuestions().size(), 30u);
}

namespace {

struct Caller : Owner {
  std::shared_ptr<RemoteConnection> connection = make<RemoteConnection>("http://server/gateway");
  std::vector<std::string> heard;

  void made() override {
    Owner::made();
    connection->onNotice({*this, [this](const RemoteNotice& notice) {
                            heard.push_back("notice " + std::to_string(int(notice.kind)) + " " + notice.text);
                          }});
  }
  void call(const std::string& target, Value arguments) {
    connection->call(
        target, std::move(arguments),
        {*this, [this, target](const Value& value) { heard.push_back(target + " result " + value.text()); }},
        {*this, [this, target](const Value& value) { heard.push_back(target + " fault " + value.text()); }});
  }
};

}  // namespace

TEST(Remote, FindsTheCallOfEachAnswer) {
  game::AnswerTable table;
  game::DirectHttp wire(table);
  machine().http = &wire;
  table.set("S.late", {{.value = "late", .delay = 2}});
  table.set("S.quick", {{"quick"}});
  table.set("S.fault", {{"fault", Kind::fault}});
  auto caller = make<Caller>();
  caller->connection->header("userData", Value::map({{"isGuest", true}}));
  caller->connection->header("userData", Value::map({{"isGuest", false}}));
  caller->call("S.late", Value::list({nullptr}));
  caller->call("S.quick", Value::list({1, Value(), "x"}));
  caller->call("S.fault", Value::list({}));
  EXPECT_TRUE(caller->heard.empty());
  wire.poll();
  machine().clock.advance(2);
  wire.poll();
  EXPECT_EQ(caller->heard,
            (std::vector<std::string>{"S.quick result quick", "S.fault fault fault", "S.late result late"}));
  auto asked = table.takeQuestions();
  EXPECT_EQ(asked[0].arguments, Value::list({nullptr}));
  EXPECT_EQ(asked[1].arguments, Value::list({1, Value(), "x"}));
  EXPECT_EQ(asked[1].header, Value::map({{"isGuest", false}}));

  caller->heard.clear();
  table.set("S.quick", {{"", Kind::nonsense}, {"", Kind::status}, {"", Kind::half}, {"closed"}});
  for (int i = 0; i < 3; ++i) {
    caller->call("S.quick", Value::list({}));
    wire.poll();
  }
  EXPECT_EQ(caller->heard, (std::vector<std::string>{"notice 0 badReply", "notice 0 callFailed",
                                                     "notice 3 no whole answer in time"}));
  caller->call("S.quick", Value::list({}));
  caller->connection->dispose();
  wire.poll();
  EXPECT_EQ(caller->heard.size(), 3u);
  machine().http = nullptr;
}

TEST(Remote, WritesThePublishedForm) {
  using namespace std::string_literals;
  std::string expected =
      "\0\3"  // version
      "\0\1"  // one header
      "\0\x8userData\0"
      "\0\0\0\x0E\x11"
      "\x0A\x0B\1\x0FisGuest\2\1"
      "\0\1"  // one message
      "\0\x15LivesService.getLives\0\2/1"
      "\0\0\0\7\x0A\0\0\0\1\x11\1"s;
  Bytes bytes = writeAmfPacket({{{"userData", false, Value::map({{"isGuest", false}})}},
                                {{"LivesService.getLives", "/1", Value::list({nullptr})}}});
  EXPECT_EQ(std::string(bytes.begin(), bytes.end()), expected);

  // An answer in the first version of the format, as other servers send it.
  std::string answer =
      "\0\0\0\0\0\1\0\x0B/1/onResult\0\4null\xFF\xFF\xFF\xFF"
      "\3\0\1a\0\x3F\xF8\0\0\0\0\0\0\0\1b\x0A\0\0\0\2\1\1\5\0\1c\2\0\2hi\0\1d\x11\4\5\0\0\x9"s;
  auto packet = readAmfPacket({reinterpret_cast<const uint8_t*>(answer.data()), answer.size()});
  ASSERT_TRUE(packet) << packet.error();
  EXPECT_EQ(packet->messages[0].target, "/1/onResult");
  EXPECT_EQ(packet->messages[0].value,
            Value::map({{"a", 1.5}, {"b", Value::list({true, nullptr})}, {"c", "hi"}, {"d", 5}}));
  for (size_t length = 0; length < answer.size(); ++length)
    EXPECT_FALSE(readAmfPacket({reinterpret_cast<const uint8_t*>(answer.data()), length})) << length;
}

TEST(Remote, ReadingTakesMemoryByTheSizeOfWhatIsSent) {
  auto isRead = [](Value arguments) {
    return bool(readAmfPacket(writeAmfPacket({{}, {{"CallsService.processCalls", "/1", arguments}}})));
  };
  Value week = Value::list();
  for (int i = 0; i < 2000; ++i)
    week.push(Value::map({{"service", "LivesService"}, {"method", "removeLife"}, {"params", Value::list()}}));
  EXPECT_TRUE(isRead(Value::list({week})));
  Value text = std::string(50'000, 'x'), list = Value::list(std::vector<Value>(5000, 1));
  for (const Value& same : {text, list})
    EXPECT_FALSE(isRead(Value::list(std::vector<Value>(5000, same)))) << "a few bytes for each further one";
}
