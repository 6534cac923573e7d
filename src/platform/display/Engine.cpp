/*
 * Joins a window to its stage: input heard at the window is sent on, `frame` moves the clock, and
 * `draw` turns the tree into quads for the renderer. The root comes from `_makeRoot` in the first
 * `frame` that finds a renderer, and until then `draw` returns false. The statistics join both
 * paths, as `draw` stores the numbers of quads and batches that `countFrame` shows.
 */
#include "platform/display/Engine.h"

#include "platform/Machine.h"

namespace platform {

Engine::Engine(WindowStage& window, Viewport viewport, MakeRoot makeRoot)
    : _window(window), _stage(make<Stage>(viewport.width, viewport.height)), _makeRoot(std::move(makeRoot)) {
  this->viewport(viewport);
}

void Engine::viewport(const Viewport& v) {
  constexpr int least = 32;
  _stage->viewport = {v.x, v.y, std::max(v.width, least), std::max(v.height, least)};
}

void Engine::made() {
  Owner::made();
  // Done here and not in the constructor, since `shared_from_this` needs a shared pointer that
  // owns the engine already.
  _window._engine = std::static_pointer_cast<Engine>(shared_from_this());
  _window.on<&Engine::onKeyDown>(KeyEvent::KEY_DOWN, *this);
  _window.on<&Engine::onKeyUp>(KeyEvent::KEY_UP, *this);
  _window.on<&Engine::onWheel>(WindowEvent::WHEEL, *this);
  _window.on<&Engine::onTyped>(WindowEvent::TYPED, *this);
}

void Engine::frame(double seconds) {
  // Stands before the test of `_running`, so a stopped engine gets its root too.
  if (!_root && machine().renderer) _root = _stage->add(_makeRoot());
  if (!_running) return;
  try {
    machine().tweens.advance(seconds);
  } catch (const std::exception& error) {  // the frame goes on
    _window.failed(error);
  }
  _stage->send(FrameEvent::FRAME, {seconds});
  if (_statistics) countFrame(seconds);
}

bool Engine::draw(Painter& painter, uint32_t ground) {
  if (!_root || !_drawing || !_root->visible()) return false;
  painter.begin(_stage->stageWidth, _stage->stageHeight, ground);
  _stage->paint(painter, {}, 1);
  // The frame points into the painter's own list of quads, so it must be drawn before the next
  // `begin`.
  Frame frame = painter.finish();
  _quads = frame.quads.size(), _batches = frame.batches.size();
  painter.renderer().draw(frame, _stage->viewport);
  return true;
}

void Engine::showStatistics(bool on, double scale) {
  if (_statistics) _statistics->dispose();
  _statistics = nullptr;
  if (!on) return;
  _statistics = _stage->add(make<TextField>(
      240, 20, "", TextFormat{.size = 14, .colour = 0xffffff, .effects = {{.blur = 3, .strength = 8}}}));
  _statistics->touchable = false;
  _statistics->scaleX = _statistics->scaleY = scale;
  _statistics->x = (_stage->stageWidth - _statistics->width()) / 2;
}

void Engine::countFrame(double seconds) {
  ++_frames;
  _counted += seconds;
  // Half a second at least is averaged, so the division never meets zero: 30 frames in 0.5 seconds
  // give 60.
  if (_counted < 0.5) return;
  _statistics->text(std::to_string(int(_frames / _counted + 0.5)) + " fps  " + std::to_string(_quads) +
                    " quads  " + std::to_string(_batches) + " batches  " + std::to_string(living()) +
                    " objects");
  // Back to the last index, above nodes added since.
  _stage->indexOf(*_statistics, _stage->count() - 1);
  _counted = 0, _frames = 0;
}

}  // namespace platform
