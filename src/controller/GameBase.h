#pragma once

#include "platform/assets/AssetStore.h"
#include "platform/display/Engine.h"
#include "platform/display/Image.h"

namespace game {

class GameApp;

// The frame round the game: its window, the engine in it, and what is shown while the game can't show
// anything yet. This one is the page's; PombleMobile is the phone's.
class GameBase : public platform::Owner {
 public:
  // Told on the window's stage.
  static constexpr platform::EventType<> START_APP{"startApp"};  // the start screen stands
  static constexpr platform::EventType<> EXIT_APP{"exitApp"};    // end the program

  using MakeRoot = std::shared_ptr<GameApp> (*)(platform::WindowStage&);
  static std::shared_ptr<GameApp> makeGame(platform::WindowStage& stage);
  explicit GameBase(platform::WindowStage& stage, MakeRoot makeRoot = makeGame)
      : _stage(stage), _makeRoot(makeRoot) {}
  inline static GameBase* inst = nullptr;
  const std::shared_ptr<platform::Engine>& engine() const { return _engine; }

 protected:
  void made() override;
  void endChildren() override;
  void afterDispose() override;

  virtual void prepare();  // before there is an engine
  virtual void onResize();
  virtual void showPreloading();
  void fitEngine(platform::Viewport viewport, int stageWidth, int stageHeight);
  void exit();
  platform::Region embedded(const std::string& file);  // a picture that is there from the first moment

  platform::WindowStage& _stage;
  MakeRoot _makeRoot;
  std::shared_ptr<platform::Engine> _engine;
  std::shared_ptr<platform::Image> _preloading;
  bool _preloadingNeeded = true;

 private:
  void loadFont();
  void onStart();
  void showSideBars(int width, int height);
  void onContextRestored() { _embedded->restoreTextures(); }
  void onError(const platform::ErrorEvent& event);

  std::shared_ptr<platform::AssetStore> _embedded;
  std::vector<std::shared_ptr<platform::Image>> _sideBars;
};

}  // namespace game
