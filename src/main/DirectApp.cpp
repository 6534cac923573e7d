#include "main/DirectApp.h"

#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "controller/SoundsMap.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/ScreensManager.h"
#include "core/utils/ObjectUtil.h"
#include "events/OpenAlertEvent.h"
#include "events/OpenPanelEvent.h"
#include "events/UserEvent.h"
#include "main/Widgets.h"
#include "model/GameModel.h"
#include "model/LevelsModel.h"
#include "model/UserModel.h"
#include "platform/Machine.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"

using core::AssetsManager;
using namespace platform;

namespace game {

void DirectApp::made() {
  GameApp::made();
  on<&DirectApp::onUserLoaded>(UserEvent::USER_LOADED, *this);
}

// Its own screen follows as soon as it has its pictures.
void DirectApp::begin() { Context::soundsMap().loadSounds(); }

void DirectApp::onUserLoaded() {
  off<&DirectApp::onUserLoaded>(UserEvent::USER_LOADED, *this);
  AssetsManager& assets = Context::assetsManager();
  assets.enqueueAtlases(SetupMap::commonAtlases());  // the loading chain leaves them out for new players
  assets.loadQueue({*this, [this](double ratio) {
                      if (ratio == 1) openScreen();
                    }});
}

void DirectApp::openScreen() {
  Context::screensManager().registerScreen("widgets", make<Widgets>());
  const Value& options = nativeStage.launchParameters();
  if (options.has("locale")) Context::userModel().setLocale(options["locale"].text());
  for (int i = 0, passed = core::ObjectUtil::toInt(options["passed"]); i < passed; ++i)
    Context::userModel().user()->levelStars[i] = 3 - i % 3;
  int number = core::ObjectUtil::toInt(options["level"], 1);
  Value level = Value::map({{"level", number}, {"boosters", Value::list()}});
  if (Context::levelsModel().tlevels().contains(number))  // a duel, with a recorded game if there is one
    level = Value::map({{"activateTournament", true}, {"tLevel", number}});
  std::string name = options["screen"].text();
  if (!Context::screensManager().hasScreen(name)) name += "Screen";
  if (!Context::screensManager().hasScreen(name))
    return log(Level::error, "start",
               "there is no " + name + ": choose start, map, qmap, game, story, promo or widgets");
  Context::screensManager().push(name, level);
  awaitScreen();
}

// Waits for the end of what would close a panel or cover it: the clouds of a screen that still loads, and the
// goals that a level tells first.
void DirectApp::awaitScreen() {
  bool isLevel = Context::screensManager().currentScreenName() == GAME_SCREEN;
  bool isReady = !isCovered() && (!isLevel || Context::gameModel().playing);
  double wait = isReady ? core::ObjectUtil::toNumber(nativeStage.launchParameters()["wait"]) : 0.1;
  machine().clock.after(wait, {*this, [this, isReady] { isReady ? openPanel() : awaitScreen(); }});
}

void DirectApp::openPanel() {
  _isReady = true;
  const Value& options = nativeStage.launchParameters();
  if (!options.has("panel")) return;
  SetupMap::FACEBOOK_SALE_MODE = core::ObjectUtil::toInt(options["sale"]);
  auto with = parseJson(options["with"].text("null"));
  if (!with) return log(Level::error, "panel", with.error());
  std::string panel = options["panel"].text();
  if (!hears(OpenPanelEvent::Type{panel}))
    return log(Level::error, "panel",
               "there is no " + panel + ": events/OpenPanelEvent.h and OpenAlertEvent.h tell their names");
  if (panel.ends_with("Alert") || panel == OpenAlertEvent::EGL_OFFLINE_ALERT.name)
    send(OpenAlertEvent::Type{panel}, {.initObj = *with});
  else
    send(OpenPanelEvent::Type{panel}, {.initObj = *with});
}

}  // namespace game
