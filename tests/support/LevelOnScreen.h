#pragma once

#include <string>
#include <vector>

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "core/events/ScreenEvent.h"
#include "core/managers/PopUpManager.h"
#include "model/GameModel.h"
#include "model/TutorialsModel.h"
#include "tests/support/StartWorld.h"

// The whole game, with its pictures, and a player who has come far.
class LevelOnScreen : public StartWorld {
 protected:
  explicit LevelOnScreen(bool isMobile = true) : StartWorld(isMobile) {
    userData.set("coins", 100);
    Value passed = Value::list(), stars = Value::list();
    for (int level = 1; level <= 30; ++level) passed.push(level), stars.push(1 + level % 3);
    userData.set("levelNums", passed);
    userData.set("highScores", passed);
    userData.set("levelStars", stars);
    start();
    seconds(2);
    game::Context::tutorialsModel().loadTutorials({});  // lessons would take the touches
  }
  void open(int level, const std::vector<std::string>& boosters = {}) {
    openScreen(Value::map({{"level", level}, {"boosters", platform::give(boosters)}}));
  }
  void openScreen(const Value& initObj) {
    game::Context::dispatcher()->send(core::ScreenEvent::CHANGE_SCREEN,
                                      {.screenName = game::GameApp::GAME_SCREEN, .initObj = initObj});
    waitFor([] { return game::Context::gameModel().playing; }, 30);
  }
  template <class T>
  T& panel() {
    waitFor([] { return game::Context::popUpManager().getPanel<T>() != nullptr; }, 20);
    seconds(1);
    return *game::Context::popUpManager().getPanel<T>();
  }
  void pressIn(platform::Container& panel, std::string_view name) {
    platform::Node* found = panel.find(name);
    ASSERT_TRUE(found) << name;
    press(centre(*found));
  }
};
