#include "platform/device/Window.h"

namespace platform {

void Window::fullScreen(bool on) {
  if (on == _fullScreen) return;
  _fullScreen = on;
  if (client) client->fullScreenChanged();
}

void Window::resize(Point pixels) {
  _size = pixels;
  if (client) client->resized();
}

}  // namespace platform
