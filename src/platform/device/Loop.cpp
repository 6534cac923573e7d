#include "platform/device/Loop.h"

#include <utility>

#include "platform/device/SdlWindow.h"

namespace platform {

Loop::Loop(SdlWindow& window, LoopClient& client)
    : _window(window), _client(client), _polled(SdlWindow::seconds()) {
  window.client = &client;
}

template <class Part>
void Loop::safely(Part part) {
  try {
    part();
  } catch (const std::exception& error) {
    _client.failed(error);
  }
}

void Loop::pass() {
  double now = SdlWindow::seconds();
  safely([&] { _client.poll(now - std::exchange(_polled, now)); });
  safely([&] { _window.pump(); });
  Pacer::Due due = _pacer.due(now, _window.frameRate);
  for (int i = 0; i < due.frames && !_window.closed(); ++i) safely([&] { _client.frame(due.seconds); });
  if (due.frames) safely([&] { _client.draw(); });
}

}  // namespace platform
