#include <gtest/gtest.h>

#include "core/events/ServiceErrorEvent.h"
#include "core/service/RemoteService.h"
#include "core/service/ScriptCaller.h"
#include "platform/Machine.h"
#include "server/DirectHttp.h"
#include "tests/support/AnswerTable.h"

using namespace core;
using namespace platform;
using Kind = game::AnswerTable::Answer::Kind;

namespace {

// Notes what it hears, in order. Texts stand for themselves, all else for its kind.
struct Listener : Owner {
  std::vector<std::string> heard;

  AsyncToken::Handler notes(std::string name) {
    return {*this, [this, name](const Value& value) {
              heard.push_back(name + " " +
                              (value.isMap() ? "{" + value["status"].text() + "}" : value.text("-")));
            }};
  }
  void onError(const ServiceErrorEvent& event) { notes("event")(event.error); }
};

struct Wire : game::DirectHttp {
  using DirectHttp::DirectHttp;
  std::string address;  // the latest one that was asked
  void send(HttpRequest request) override {
    address = request.address;
    DirectHttp::send(std::move(request));
  }
};

struct RemoteTest : testing::Test {
  game::AnswerTable table;
  Wire wire{table};
  Dispatcher root;
  std::shared_ptr<Listener> listener = make<Listener>();

  RemoteTest() {
    machine().http = &wire;
    RemoteService::SERVICES_GATEWAY = "http://server/gateway";
    RemoteService::GLOBAL_ERROR_DISPATCHER = &root;
    root.on<&Listener::onError>(ServiceErrorEvent::SERVICE_CALL_ERROR, *listener);
  }
  std::vector<std::string> next() {
    wire.poll();
    return std::exchange(listener->heard, {});
  }
};

using Lines = std::vector<std::string>;

}  // namespace

TEST_F(RemoteTest, TurnsEveryKindOfAnswerIntoAResultOrAFault) {
  struct Case {
    game::AnswerTable::Answer answer;
    Lines expected;
  };
  auto status = [](const char* text) { return Value::map({{"status", text}}); };
  const Case cases[] = {
      {{"7"}, {"a 7", "b 7"}},
      {{"error"}, {"a error", "b error"}},
      {{status("ok")}, {"a {ok}", "b {ok}"}},
      {{status("error")}, {"event {error}", "e {error}"}},
      {{"refused", Kind::fault}, {"event refused", "e refused"}},
      {{"", Kind::status}, {"event callFailed", "e callFailed"}},
      {{"", Kind::nonsense}, {"event badReply", "e badReply"}},
      {{"", Kind::half}, {"event -", "e -"}},
  };
  auto service = make<RemoteService>("S");
  for (const auto& [answer, expected] : cases) {
    table.set("S.spin", {answer});
    auto token = service->call("spin", true);
    AsyncToken::multiWatch(token, {listener->notes("a"), listener->notes("b")}, {listener->notes("e")});
    EXPECT_EQ(next(), expected);
    EXPECT_EQ(token->result().isUndefined(), expected.size() == 2 && expected[0].starts_with("event"));
  }
  AsyncToken::watch(service->call("spin"), listener->notes("a"), listener->notes("e"));
  service->dispose();
  EXPECT_EQ(next(), Lines());
}

TEST_F(RemoteTest, SendsWhoCallsAndWithWhat) {
  auto service = make<RemoteService>("LivesService");
  service->call("getLives");
  EXPECT_EQ(wire.address, "http://server/gateway");
  RemoteService::SERVICES_GATEWAY = "http://server:2/gateway";
  RemoteService::USERNAME = "guest_7", RemoteService::PASSWORD = "secret";
  RemoteService::GUEST_GETTER = [] { return true; };
  service->call("addLives", 2, Value(), Value::list({"a"}));
  EXPECT_EQ(wire.address, "http://server:2/gateway");
  auto asked = table.takeQuestions();
  ASSERT_EQ(asked.size(), 2u);
  EXPECT_EQ(asked[0].name, "LivesService.getLives");
  EXPECT_EQ(asked[0].arguments, Value::list({nullptr}));
  EXPECT_EQ(asked[0].header, Value::map({{"isGuest", false}}));
  EXPECT_EQ(asked[1].arguments, Value::list({2, Value(), Value::list({"a"})}));
  EXPECT_EQ(asked[1].header, Value::map({{"userId", "guest_7"}, {"password", "secret"}, {"isGuest", true}}));
}

// The network doesn't say which call it has lost.
TEST_F(RemoteTest, GivesALostConnectionToTheLatestCall) {
  table.set("S.lost", {{"", Kind::half}});
  table.set("S.slow", {{.value = "answer", .delay = 5}});
  auto service = make<RemoteService>("S");
  AsyncToken::watch(service->call("lost"), listener->notes("lost"), listener->notes("lost fault"));
  AsyncToken::watch(service->call("slow"), listener->notes("slow"), listener->notes("slow fault"));
  EXPECT_EQ(next(), (Lines{"event -", "slow fault -"}));
  machine().clock.advance(5);
  EXPECT_EQ(next(), (Lines{"slow answer"}));
}

TEST_F(RemoteTest, AnswersPlainRequestsOnce) {
  table.set("/x", {{Value::map({{"a", 1}})}, {"", Kind::status}});
  auto ask = [&](ScriptCaller::Method method) {
    ScriptCaller::call("http://server/x",
                       {*listener, [this](std::string_view text) { listener->heard.emplace_back(text); }},
                       {*listener, [this] { listener->heard.push_back("failed"); }},
                       Value::map({{"isGuest", true}, {"uid", 12}}), method);
  };
  ask(ScriptCaller::Method::post);
  EXPECT_EQ(next(), Lines{"{\"a\":1}"});
  ask(ScriptCaller::Method::get);
  EXPECT_EQ(next(), Lines{"failed"});
  ScriptCaller::call("http://server/x");
  EXPECT_EQ(next(), Lines());
  auto asked = table.takeQuestions();
  ASSERT_EQ(asked.size(), 3u);
  EXPECT_EQ(asked[0].arguments, Value::map({{"isGuest", "true"}, {"uid", "12"}}));
  EXPECT_EQ(asked[1].arguments, asked[0].arguments);
  EXPECT_EQ(asked[2].arguments, Value::map());
}
