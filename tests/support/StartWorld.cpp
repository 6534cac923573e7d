#include "tests/support/StartWorld.h"

#include <stdexcept>

#include "controller/Context.h"
#include "controller/PombleMobile.h"
#include "controller/SetupMap.h"
#include "core/managers/ScreensManager.h"
#include "events/ScoreEvent.h"
#include "model/GameModel.h"
#include "tests/support/Trouble.h"

using namespace game;
using namespace platform;

StartWorld::StartWorld(bool isMobile)
    : World(isMobile ? 768 : 760, isMobile ? 1024 : 700), _isMobile(isMobile) {
  Value gateways = Value::list({"http://wood.example/gateway"});
  initReply =
      Value::map({{"userId", "7"}, {"servicesHash", "acorn"}, {"locale", "en"}, {"gameServers", gateways}});
  if (!isMobile)
    switches = Value::map({{"fbid", "7"},
                           {"accessToken", "token"},
                           {"servicesHash", "acorn"},
                           {"locale", "en"},
                           {"apiPath", "http://wood.example"},
                           {"gameServer", "http://wood.example/gateway"}});
  Context::registerEnvironment(isMobile ? Context::MOBILE_ENVIRONMENT : Context::WEB_ENVIRONMENT);
  SetupMap::configure(Value::map({{"API_HOST", "http://wood.example"}, {"SECRET_KEY", "0123456789abcdef"}}));
  server.usual = Trouble::usual;
}

void StartWorld::start(GameBase::MakeRoot makeRoot) {
  stop();
  server.set("/initMobi", {{initReply}});
  server.set("/initMobiGuest", {{initReply}});
  server.set("/getFBData", {{Value::map()}});
  server.set("/changeLocale", {{"ok"}});
  server.set("InitService.initGame", {{Value::map({{"userData", userData}})}});
  server.set("CallsService.processCalls", {{Value::map({{"status", "ok"}})}});

  machine().device = makeDevice(switches);
  _extensions = std::make_unique<Extensions>(switches);
  machine().extensions = _extensions.get();
  windowStage = make<WindowStage>(switches);
  window.client = windowStage.get();
  _frame = _isMobile ? make<PombleMobile>(*windowStage, makeRoot) : make<GameBase>(*windowStage, makeRoot);
  engine = _frame->engine();
  frames(1);
}

void StartWorld::stop() {
  if (_frame)
    _frame->dispose();
  else
    engine->dispose();
  _frame = nullptr;
  windowStage->dispose();
  releaseKept();
  Context::guestFlag = SetupMap::FIRST_RUN = false;
}

void StartWorld::TearDown() {
  stop();
  _extensions = nullptr;
  machine().extensions = nullptr;
  World::TearDown();
}

void StartWorld::waitFor(const std::function<bool()>& done, double limit) {
  for (int frame = 0; frame < limit * 60; ++frame) {
    frames(1);
    if (done()) return;
  }
  throw std::runtime_error("it doesn't happen");
}

void StartWorld::waitFor(const std::string& screen, double limit) {
  waitFor([&] { return Context::hasInstance() && Context::screensManager().currentScreenName() == screen; },
          limit);
}

void StartWorld::serverMayFail() {
  for (const char* line : {"http: ", "remote: ", "assets: http", "the server's first answer can't be read"})
    mayLog(line);
}

void StartWorld::meetGoals() {
  GameModel& model = Context::gameModel();
  for (const auto& task : model.tasks())
    model.itemLanded({.type = task->taskType, .add2task = task->amount, .vo = task});
  while (model.bossesLeft() > 0) Context::dispatcher()->send(ScoreEvent::SCORE_KILL_BOSS);
}

std::vector<std::string> StartWorld::asked() {
  std::vector<std::string> names;
  for (auto& question : server.takeQuestions()) names.push_back(question.name);
  return names;
}
