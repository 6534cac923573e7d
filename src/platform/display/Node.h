#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "platform/base/Dispatcher.h"
#include "platform/base/Geometry.h"
#include "platform/display/Filter.h"
#include "platform/display/Painter.h"
#include "platform/time/Tweens.h"

namespace platform {

class Container;
class Shape;
class Stage;

// Anything on the display tree. Parents share their children; what points upwards or sideways is plain or
// weak.
class Node : public Owner, public Dispatcher {
 public:
  // Sent to a node and to all in it.
  static constexpr EventType<> ADDED_TO_STAGE{"addedToStage"};
  static constexpr EventType<> REMOVED_FROM_STAGE{"removedFromStage"};

  double x = 0, y = 0, pivotX = 0, pivotY = 0, scaleX = 1, scaleY = 1;
  double skewX = 0, rotation = 0;  // radians, clockwise
  double alpha = 1;
  bool touchable = true, handCursor = false;
  Blend blend = Blend::normal;
  std::string name;
  std::shared_ptr<Filter> filter;
  std::shared_ptr<Shape> mask;  // in this node's units; only what lies in it is seen and touched

  ~Node() override;

  // The size of the bounds in the parent. Writing it sets the scale, unless the node has no size to scale.
  // Texts and sliced pictures change their box instead.
  virtual double width() const;
  virtual double height() const;
  virtual void width(double value);
  virtual void height(double value);
  virtual bool visible() const { return _visible; }
  virtual void visible(bool value) { _visible = value; }

  // The smallest rectangle around the node and all in it, in the units of any node of its tree; null = its
  // own units. Empty nodes are a point.
  Rect bounds(const Node* space) const;
  Rect boundsInParent() const;  // works without a parent, too
  // Adds the corners of all that counts for its bounds and its size. A container may leave children out.
  virtual void addPoints(Hull& hull, const Matrix& toSpace) const = 0;
  // The deepest touchable node at a point in this node's units; null lets the touch fall to what lies below.
  virtual Node* hitTest(Point local);
  // For movements by name: which number, and to what. Names are those of the fields, and "width", "height".
  virtual Goal goal(std::string_view property, double value);

  Matrix matrix() const;
  void matrix(const Matrix& value);          // the pivot stays
  Matrix matrixTo(const Node* space) const;  // null: to the top of its tree, mostly the stage
  Point toStage(Point local) const { return matrixTo(nullptr)(local); }
  Point fromStage(Point stage) const { return matrixTo(nullptr).inverse()(stage); }

  Container* parent() const { return _parent; }
  Stage* stage() const;                    // null while it isn't on one
  void removeFromParent();                 // without dispose
  bool contains(const Node* other) const;  // itself, or at any depth

  void paint(Painter& painter, const Matrix& parent, double parentAlpha);

 protected:
  friend class Container;
  friend class Stage;
  // `matrix` and `alpha` include the node's own. No listener may be called meanwhile.
  virtual void draw(Painter& painter, const Matrix& matrix, double alpha) = 0;
  virtual void tellStage(const EventType<>& type) { send(type); }
  virtual Stage* asStage() { return nullptr; }
  Dispatcher* eventParent() override;
  void endListeners() override;
  void endChildren() override;     // leaves its parent
  bool masked(Point local) const;  // the mask hides this point
  // What a size is divided by in nodes that change their box in place of their scale.
  static double unit(double scale) { return scale == 0 ? 1 : std::fabs(scale); }

 private:
  void paintChanged(Painter& painter, const Matrix& matrix, double alpha);  // masked, filtered or blended
  void paintGlow(Painter& painter, const Matrix& matrix, double alpha, const GlowFilter& glow);
  double measure(bool across) const;
  void resize(double& scale, double size, bool across);
  Rect box(const Matrix& toSpace) const;

  Container* _parent = nullptr;
  bool _visible = true;
};

}  // namespace platform
