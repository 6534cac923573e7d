#include "platform/device/Loop.h"

#include <utility>

#include "platform/device/SdlWindow.h"

namespace platform {

Loop::Loop(SdlWindow& window, LoopClient& client) : _window(window), _client(client) {
  window.client = &client;
}

void Loop::pass() {
  double now = SdlWindow::seconds();
  _client.poll(now - std::exchange(_polled, now));
  _window.pump();
  Pacer::Due due = _pacer.due(now, _window.frameRate);
  for (int i = 0; i < due.frames && !_window.closed(); ++i) _client.frame(due.seconds);
  if (due.frames) _client.draw();
}

}  // namespace platform
