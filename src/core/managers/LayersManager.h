#pragma once

#include <memory>
#include <vector>

#include "platform/display/Container.h"

namespace core {

// The game's display layers, one above the other: what lies in a higher one covers all below, whatever came
// first. A negative number means the default layer. A number that names no layer does nothing.
class LayersManager {
 public:
  using Node = platform::Node;
  using Container = platform::Container;

  static constexpr int BACKGROUND_LAYER = 0, SCREENS_LAYER = 1, BARS_LAYER = 2, PANELS_LAYER = 3,
                       TOP_LAYER = 4;

  explicit LayersManager(Container& root, int layersNo = 5) : _root(root) { initLayers(layersNo); }

  void initLayers(int layersNo);
  void destroyLayers();  // takes all children off, without dispose

  int defaultLayer() const { return _defaultLayer; }
  void defaultLayer(int layer) { _defaultLayer = layer; }
  Container& root() const { return _root; }
  Container* getLayer(int layer) const;  // null when there is none, also for negative numbers
  int getLayerIndex(const Container& container) const;
  void shiftLayer(int layer, platform::Point offsets);  // to this place

  // On top; a child that lies elsewhere leaves that first.
  void addChild(std::shared_ptr<Node> child, int layer = -1) { addChildAt(std::move(child), -1, layer); }
  void addChildAt(std::shared_ptr<Node> child, int index, int layer = -1);
  void removeChild(Node& child, int layer = -1);  // all removing is without dispose
  void removeChildAt(int index, int layer = -1);
  void removeLayerChildren(int layer = -1);
  void removeAllChildren();

  int getChildIndex(const Node& child, int layer = -1) const;  // -1: not a child; -2: no such layer
  std::shared_ptr<Node> getChildAt(int index, int layer = -1) const;
  int getChildLayer(const Node& child) const;              // at any depth; else -1
  bool contains(const Node& child, int layer = -1) const;  // at any depth
  int numChildren(int layer = -1) const;                   // -1: no such layer

  void swapChildren(const Node& child1, const Node& child2, int layer = -1);
  void swapChildrenAt(int index1, int index2, int layer = -1);
  void sendBackwards(const Node& child, int layer = -1);  // one step down
  void bringForwards(const Node& child, int layer = -1);  // one step up
  void sendToBack(std::shared_ptr<Node> child, int layer = -1) { addChildAt(std::move(child), 0, layer); }
  void bringToFront(std::shared_ptr<Node> child, int layer = -1) { addChild(std::move(child), layer); }

 private:
  Container* find(int layer) const { return getLayer(layer < 0 ? _defaultLayer : layer); }
  void shift(const Node& child, int by, int layer);

  Container& _root;
  std::vector<std::shared_ptr<Container>> _layers;
  int _defaultLayer = 0;
};

// Where a manager shows its things: in a layer, or in a plain container that stands for all of them.
class LayersRoot {
 public:
  LayersRoot(LayersManager& layers) : _layers(&layers), _container(&layers.root()) {}
  LayersRoot(platform::Container& container) : _container(&container) {}

  platform::Container* layer(int layer) const { return _layers ? _layers->getLayer(layer) : _container; }
  platform::Container& container() const { return *_container; }
  bool layered() const { return _layers; }

 private:
  LayersManager* _layers = nullptr;
  platform::Container* _container;
};

}  // namespace core
