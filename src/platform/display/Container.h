#pragma once

#include <optional>
#include <span>
#include <vector>

#include "platform/display/Node.h"

namespace platform {

// A node that holds others, the last one on top. It is never touched itself, only its content.
class Container : public Node {
 public:
  std::optional<Rect> clip;  // what lies outside is neither seen nor touched

  ~Container() override;

  // Adds the child on top, or at an index. A child that this container holds already moves there; another
  // container's child leaves that one first.
  template <class T>
  std::shared_ptr<T> add(std::shared_ptr<T> child, int at = -1) {
    insert(child, at);
    return child;
  }
  void remove(Node& child);  // without dispose
  void removeAll(bool dispose = false);
  int count() const { return int(_children.size()); }
  int indexOf(const Node& child) const;  // -1 when it isn't a child
  void indexOf(const Node& child, int at);
  void swap(const Node& a, const Node& b);
  std::span<const std::shared_ptr<Node>> children() const { return _children; }
  std::shared_ptr<Node> child(int at) const;                 // null when there is none
  std::shared_ptr<Node> child(std::string_view name) const;  // directly in it
  Node* find(std::string_view name) const;                   // at any depth

  Node* hitTest(Point local) override;
  void addPoints(Hull& hull, const Matrix& toSpace) const override;

 protected:
  void draw(Painter& painter, const Matrix& matrix, double alpha) override;
  void tellStage(const EventType<>& type) override;
  void endChildren() override;
  virtual void childrenChanged() {}  // a child came, went or moved

 private:
  void insert(std::shared_ptr<Node> child, int at);
  std::vector<std::shared_ptr<Node>> _children;
};

}  // namespace platform
