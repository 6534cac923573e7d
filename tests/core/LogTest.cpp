#include "core/managers/LogManager.h"
#include "core/utils/LogUtil.h"
#include "core/utils/OnScreenLogger.h"
#include "platform/base/Log.h"
#include "platform/device/Page.h"
#include "tests/support/World.h"

using namespace core;
using namespace platform;

namespace {

struct LogTest : World {
  LogTest() { mayLog("the server answered 404"); }
  std::vector<Value> posted() {
    std::vector<Value> all;
    for (const auto& question : server.takeQuestions()) all.push_back(question.arguments);
    wire.poll();
    return all;
  }
};

}  // namespace

TEST(Log, NoTextLooksLikeAnotherLine) {
  testing::internal::CaptureStderr();
  platform::log(Level::warning, "server", "refused: a\nerror server: \x1B[2J\xC2\x9Bm\x7F \xC3\x9F");
  EXPECT_EQ(testing::internal::GetCapturedStderr(),
            "warning server: refused: a\n  error server: ?[2J\xC2?m? \xC3\x9F\n");
}

TEST_F(LogTest, DumpsAnyValue) {
  EXPECT_EQ(LogUtil::dump(Value::map({{"a", 1}, {"dump", 2}, {"b", Value::map({{"c", "x"}})}})),
            "object {\n    a: 1\n    b: object {\n        c: x\n    }\n}\n");
  EXPECT_EQ(
      LogUtil::dump(Value::list({nullptr, Value(), true, 0.5}), 1),
      "object {\n        0: object {\n        }\n        1: null\n        2: true\n        3: 0.5\n    }\n");
}

TEST_F(LogTest, WritesLinesToEachConsole) {
  struct Browser : Page {
    std::vector<std::string> lines;
    void call(std::string_view function, const std::vector<Value>& arguments) override {
      lines.push_back(std::string(function) + " " + arguments.at(0).text());
    }
  } browser;
  machine().page = &browser;
  static std::vector<std::string> lines;
  setLogSink([](Level, std::string_view, std::string_view line) { lines.emplace_back(line); });
  LogUtil::log("unseen in the page", 1);
  LogUtil::ENABLE_CHROME_CONSOLE_LOGGING = true;
  LogUtil::log("level", 7, true);
  EXPECT_EQ(lines, (std::vector<std::string>{"unseen in the page,1", "level,7,true"}));
  EXPECT_EQ(browser.lines, (std::vector<std::string>{"console.log level,7,true"}));
  machine().page = nullptr;
}

TEST_F(LogTest, PostsErrorsThatNoFilterHoldsBack) {
  Value record = Value::map({{"type", "Merge Error"}, {"status", 3}});
  LogUtil::logRemotely(record, "7", false);  // nobody to post to
  LogUtil::REMOTE_LOGGING_ENDPOINT = "http://server/log";
  LogUtil::logRemotely(record, "7", false);
  LogUtil::REMOTE_ERRORS_FILTER = {"merge", "\"status\":4"};
  LogUtil::logRemotely(record, "8", false);
  LogUtil::REMOTE_ERRORS_FILTER.push_back("Merge Err");
  LogUtil::logRemotely(record, "9", false);
  Value expected =
      Value::map({{"log", R"({"type":"Merge Error","status":3})"}, {"userId", "7"}, {"platform", "FB"}});
  auto all = posted();
  ASSERT_EQ(all.size(), 2u);
  EXPECT_EQ(all[0], expected);
  EXPECT_EQ(all[1]["userId"], "8");
}

TEST_F(LogTest, PostsEventsTogether) {
  LogManager::LOG_ENDPOINT = "http://server/events";
  auto manager = make<LogManager>();
  manager->log("a", Value::map({{"n", 1}}));
  manager->log("b");
  EXPECT_EQ(posted().size(), 0u);
  machine().clock.advance(0.01);
  manager->log("c");
  manager->log("d", 2, true);
  machine().clock.advance(1);
  EXPECT_EQ(
      posted(),
      (std::vector{Value::map({{"logs", R"([{"event":"a","data":{"n":1}},{"event":"b","data":null}])"}}),
                   Value::map({{"logs", R"([{"event":"c","data":null},{"event":"d","data":2}])"}})}));
}

TEST_F(LogTest, ShowsTheLastLines) {
  OnScreenLogger::createDebugWindow(*windowStage, 10);
  auto window = std::dynamic_pointer_cast<TextField>(windowStage->children().back());
  ASSERT_TRUE(window);
  OnScreenLogger::log("unheard");
  EXPECT_EQ(window->text(), "");
  OnScreenLogger::enabled = true;
  machine().clock.advance(1.5 - machine().clock.now());
  for (int i = 1; i <= 51; ++i) OnScreenLogger::log("line", i);
  EXPECT_TRUE(window->text().starts_with("1500: line 2 \n"));
  EXPECT_TRUE(window->text().ends_with("1500: line 51 \n"));
}
