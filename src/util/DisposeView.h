#pragma once

#include <memory>

namespace game {

// Disposes of the view, if there is one, and lets go of it.
template <class T>
void disposeView(std::shared_ptr<T>& view) {
  if (view) view->dispose();
  view = nullptr;
}

}  // namespace game
