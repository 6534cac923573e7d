#pragma once

#include "main/Widgets.h"
#include "platform/assets/AssetStore.h"
#include "platform/display/Image.h"
#include "platform/display/TextField.h"
#include "platform/display/WindowStage.h"

namespace game {

// A small scene that shows what the layer can do: pictures, texts, a panel that slides in, a button that
// reacts.
class Sample : public platform::Container {
 public:
  explicit Sample(platform::WindowStage& window) : _window(window) {}

 protected:
  void made() override;
  void onDispose() override;

 private:
  void loadFont();
  void build();
  void buildPanel();
  void showWidgets();
  void place();
  void onButton(const platform::TouchEvent& event);
  void onFrame(const platform::FrameEvent& event);
  void restore();
  void onRestored();

  platform::WindowStage& _window;
  std::shared_ptr<platform::AssetStore> _assets;
  std::shared_ptr<platform::Image> _background;
  std::shared_ptr<platform::Container> _panel, _button;
  std::shared_ptr<platform::TextField> _counter;
  std::vector<std::shared_ptr<platform::Image>> _pieces, _stars;
  std::shared_ptr<Widgets> _widgets;
  int _presses = 0;
  double _time = 0;
};

}  // namespace game
