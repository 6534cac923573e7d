#include "platform/display/WindowStage.h"

#include "platform/Machine.h"
#include "platform/display/Engine.h"
#include "platform/net/Http.h"

namespace platform {

WindowStage::WindowStage(Value launchParameters)
    : Stage(0, 0), _launchParameters(std::move(launchParameters)) {
  fitToWindow();
}

void WindowStage::fitToWindow() {
  Point size = machine().window->size();
  stageWidth = size.x, stageHeight = size.y;
  viewport = {0, 0, int(size.x), int(size.y)};
}

void WindowStage::resized() {
  fitToWindow();
  send(WindowEvent::RESIZE);
}

void WindowStage::pointer(const Pointer& pointer) {
  if (auto engine = _engine.lock()) engine->stage().pointer(pointer);
}

void WindowStage::poll(double seconds) {
  machine().clock.advance(seconds);
  if (Http* http = machine().http) http->poll();
}

void WindowStage::frame(double seconds) {
  if (auto engine = _engine.lock()) engine->frame(seconds);
  send(FrameEvent::FRAME, {seconds});
}

void WindowStage::draw() {
  Renderer& renderer = *machine().renderer;
  if (!_painter) _painter = std::make_unique<Painter>(renderer);
  auto engine = _engine.lock();
  uint32_t ground = 0xff000000 | (colour & 255) << 16 | (colour & 0xff00) | (colour >> 16 & 255);
  bool shown = engine && engine->draw(*_painter, ground);
  if (!shown || count()) {
    _painter->begin(stageWidth, stageHeight, ground, shown);
    Container::draw(*_painter, {}, 1);
    renderer.draw(_painter->finish(), viewport);
  }
  renderer.present();
  releaseKept();
}

}  // namespace platform
