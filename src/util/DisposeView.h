#pragma once

#include <memory>

namespace game {

// Disposes of what is held, if anything is, and lets it go.
template <class T>
void disposeView(std::shared_ptr<T>& view) {
  if (view) view->dispose();
  view = nullptr;
}

}  // namespace game
