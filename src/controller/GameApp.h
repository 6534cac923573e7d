#pragma once

#include <string>

#include "platform/display/Container.h"
#include "platform/display/WindowStage.h"

namespace game {

class LoadingIndicator;
class MapScreen;
class StartScreen;

// The root of the display tree, and the dispatcher of all the game's events. On its stage it brings the game
// to life. It holds the screens, and the clouds behind which they change.
class GameApp : public platform::Container {
 public:
  inline static const std::string START_SCREEN = "startScreen", MAP_SCREEN = "mapScreen",
                                  QMAP_SCREEN = "qmapScreen", GAME_SCREEN = "gameScreen",
                                  STORY_SCREEN = "storyScreen", PROMO_SCREEN = "promoScreen";

  explicit GameApp(platform::WindowStage& nativeStage) : nativeStage(nativeStage) {}
  platform::WindowStage& nativeStage;

  void createScreens();  // as soon as the first pictures are there
  StartScreen& startScreen() const { return *_startScreen; }
  MapScreen& mapScreen() const { return *_mapScreen; }

  virtual void begin();                              // goes to the first screen: the player is known
  void showLoading(platform::Call<> callback = {});  // runs when all is covered
  void hideLoading();
  bool isCovered() const;  // by clouds
  void showStats();

 protected:
  void made() override;
  void onDispose() override;
  void afterDispose() override;
  virtual void startLoading();

 private:
  void onStage();
  void onKey(const platform::KeyEvent& event);

  std::shared_ptr<StartScreen> _startScreen;
  std::shared_ptr<MapScreen> _mapScreen;
  std::shared_ptr<LoadingIndicator> _loadingIndicator;
};

}  // namespace game
