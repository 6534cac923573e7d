#pragma once

#include <functional>

#include "platform/display/TextField.h"
#include "platform/display/WindowStage.h"

namespace platform {

// Shows the game's display tree in a rectangle of the window and moves its clock. The tree's root is made
// when there is a graphics context, not before.
class Engine : public Owner {
 public:
  using MakeRoot = std::function<std::shared_ptr<Container>()>;
  Engine(WindowStage& window, Viewport viewport, MakeRoot makeRoot);

  Stage& stage() { return *_stage; }
  Container* root() const { return _root.get(); }  // null until the context is ready
  void viewport(const Viewport& viewport);         // at least 32 pixels a side

  void start() { _running = _drawing = true; }
  void stop(bool stopDrawing = false) { _running = false, _drawing = !stopDrawing; }
  bool running() const { return _running; }

  // Frames a second, quads, batches and living objects, at the top of the stage.
  void showStatistics(bool on, double scale = 1);

  void frame(double seconds);
  bool draw(Painter& painter, uint32_t ground);  // false: there is nothing to show yet

 protected:
  void made() override;
  void endChildren() override { _stage->dispose(); }

 private:
  void onKeyDown(const KeyEvent& event) { _stage->send(KeyEvent::KEY_DOWN, event); }
  void onKeyUp(const KeyEvent& event) { _stage->send(KeyEvent::KEY_UP, event); }
  void onWheel(const WindowEvent& event) { _stage->send(WindowEvent::WHEEL, event); }
  void onTyped(const WindowEvent& event) { _stage->send(WindowEvent::TYPED, event); }
  void countFrame(double seconds);

  WindowStage& _window;
  std::shared_ptr<Stage> _stage;
  std::shared_ptr<Container> _root;
  MakeRoot _makeRoot;
  bool _running = false, _drawing = true;
  std::shared_ptr<TextField> _statistics;
  double _counted = 0;
  int _frames = 0;
  size_t _quads = 0, _batches = 0;
};

}  // namespace platform
