#include "platform/display/WindowStage.h"

#include "platform/Machine.h"
#include "platform/base/Log.h"
#include "platform/device/Page.h"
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
  // Android phones may lose the graphics context when they are turned. The game waits for its textures after
  // each turn there, so they are always filled again.
  if (machine().device.system.find("Linux") != std::string::npos) contextRestored();
}

void WindowStage::contextRestored() {
  machine().renderer->restore();
  send(WindowEvent::CONTEXT_RESTORED);
}

std::shared_ptr<Engine> WindowStage::engine() const {
  auto engine = _engine.lock();
  return engine && !engine->disposed() ? engine : nullptr;
}

void WindowStage::pointer(const Pointer& pointer) {
  auto engine = this->engine();
  if (!engine) return;
  engine->stage().pointer(pointer);
  machine().window->handPointer(engine->stage().overHand());
}

void WindowStage::whenActive(Call<> call) {
  if (_active) return call();
  _whenActive.push_back(std::move(call));
}

void WindowStage::activated() {
  _active = true;
  send(WindowEvent::ACTIVATED);
  for (const Call<>& call : std::exchange(_whenActive, {})) call();
}

void WindowStage::deactivated() {
  _active = false;
  send(WindowEvent::DEACTIVATED);
}

void WindowStage::failed(const std::exception& error) {
  ErrorEvent event{.text = error.what()};
  send(ErrorEvent::UNCAUGHT, event);
  if (event.report) log(Level::error, "program", event.text);
}

void WindowStage::poll(double seconds) {
  // On Apple's phones timers stand while the program sleeps, and the game adds the missed time itself.
  bool asleep = !_active && machine().device.manufacturer == "Apple";
  asleep ? machine().clock.pass(seconds) : machine().clock.advance(seconds);
  if (Http* http = machine().http) http->poll();
  if (Page* page = machine().page) page->poll();
}

void WindowStage::frame(double seconds) {
  if (auto engine = this->engine()) engine->frame(seconds);
  send(FrameEvent::FRAME, {seconds});
}

void WindowStage::draw() {
  if (!machine().window->seen()) return releaseKept();
  Renderer& renderer = *machine().renderer;
  if (!_painter) _painter = std::make_unique<Painter>(renderer);
  auto engine = this->engine();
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
