#include "core/managers/LayersManager.h"

#include <algorithm>

using namespace platform;

namespace core {

void LayersManager::initLayers(int layersNo) {
  destroyLayers();
  for (int i = 0; i < layersNo; ++i) _layers.push_back(_root.add(make<Container>()));
}

void LayersManager::destroyLayers() {
  removeAllChildren();
  for (auto& layer : _layers) _root.remove(*layer);
  _layers.clear();
}

Container* LayersManager::getLayer(int layer) const {
  return layer >= 0 && layer < int(_layers.size()) ? _layers[size_t(layer)].get() : nullptr;
}

int LayersManager::getLayerIndex(const Container& container) const {
  auto found = std::ranges::find(_layers, &container, &std::shared_ptr<Container>::get);
  return found == _layers.end() ? -1 : int(found - _layers.begin());
}

void LayersManager::shiftLayer(int layer, Point offsets) {
  if (Container* found = getLayer(layer)) found->x = offsets.x, found->y = offsets.y;
}

void LayersManager::addChildAt(std::shared_ptr<Node> child, int index, int layer) {
  if (Container* found = find(layer)) found->add(std::move(child), index);
}

void LayersManager::removeChild(Node& child, int layer) {
  if (Container* found = find(layer)) found->remove(child);
}

void LayersManager::removeChildAt(int index, int layer) {
  if (auto child = getChildAt(index, layer)) child->removeFromParent();
}

void LayersManager::removeLayerChildren(int layer) {
  if (Container* found = find(layer)) found->removeAll();
}

void LayersManager::removeAllChildren() {
  for (auto& layer : _layers) layer->removeAll();
}

int LayersManager::getChildIndex(const Node& child, int layer) const {
  Container* found = find(layer);
  return found ? found->indexOf(child) : -2;
}

std::shared_ptr<Node> LayersManager::getChildAt(int index, int layer) const {
  Container* found = find(layer);
  return found ? found->child(index) : nullptr;
}

int LayersManager::getChildLayer(const Node& child) const {
  auto found = std::ranges::find_if(_layers, [&](auto& layer) { return layer->contains(&child); });
  return found == _layers.end() ? -1 : int(found - _layers.begin());
}

bool LayersManager::contains(const Node& child, int layer) const {
  Container* found = find(layer);
  return found && found->contains(&child);
}

int LayersManager::numChildren(int layer) const {
  Container* found = find(layer);
  return found ? found->count() : -1;
}

void LayersManager::swapChildren(const Node& child1, const Node& child2, int layer) {
  if (Container* found = find(layer)) found->swap(child1, child2);
}

void LayersManager::swapChildrenAt(int index1, int index2, int layer) {
  auto child1 = getChildAt(index1, layer), child2 = getChildAt(index2, layer);
  if (child1 && child2) swapChildren(*child1, *child2, layer);
}

void LayersManager::shift(const Node& child, int by, int layer) {
  Container* found = find(layer);
  if (found && found->indexOf(child) >= 0) found->indexOf(child, found->indexOf(child) + by);
}

void LayersManager::sendBackwards(const Node& child, int layer) { shift(child, -1, layer); }
void LayersManager::bringForwards(const Node& child, int layer) { shift(child, 1, layer); }

}  // namespace core
