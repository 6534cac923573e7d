#pragma once

#include <map>
#include <memory>
#include <span>
#include <string_view>
#include <vector>

#include "platform/display/Node.h"

namespace core {

// How something flies: see AlignUtil::flyPath.
struct Flight {
  double scale = platform::notGiven;    // at the end; not given = 1
  double duration = 0;                  // seconds; 0 = FLY_PATH_DURATION
  double delay = 0;                     // the target shows when it starts
  std::vector<platform::Point> points;  // on the way; none = one at random, beside the middle
  double curvatureFactor = 0.3;         // how far beside, as a share of the distance
  bool ballistic = false;               // never below the middle
  bool from = false;                    // from the destination to where the target is now
  platform::Call<> onComplete;
};

// Places nodes: against each other, in boxes, on the stage, and along curves.
class AlignUtil {
 public:
  using Node = platform::Node;
  using Point = platform::Point;
  using Rect = platform::Rect;

  // The stage that all views are laid out for. The program's frame sets it at each resize.
  inline static int STAGE_WIDTH = 760, STAGE_HEIGHT = 700;
  static constexpr double FLY_PATH_DURATION = 2;  // seconds
  inline static bool ROUND_COORDINATES = true;    // computed places are whole numbers, halves upward

  static Point screenSize() { return {double(STAGE_WIDTH), double(STAGE_HEIGHT)}; }
  static Point screenCenter() { return screenSize() * 0.5; }
  static Rect stageRect() { return {0, 0, screenSize().x, screenSize().y}; }

  using Name = std::string_view;
  static constexpr Name ALIGN_NONE = "alignNone";
  static constexpr Name ALIGN_LEFT = "alignLeft", ALIGN_CENTER = "alignCenter", ALIGN_RIGHT = "alignRight";
  static constexpr Name ALIGN_TOP = "alignTop", ALIGN_MIDDLE = "alignMiddle", ALIGN_BOTTOM = "alignBottom";
  static constexpr Name ALIGN_LEFT_TOP = "alignLeft-alignTop", ALIGN_LEFT_MIDDLE = "alignLeft-alignMiddle",
                        ALIGN_LEFT_BOTTOM = "alignLeft-alignBottom";
  static constexpr Name ALIGN_CENTER_TOP = "alignCenter-alignTop",
                        ALIGN_CENTER_MIDDLE = "alignCenter-alignMiddle",
                        ALIGN_CENTER_BOTTOM = "alignCenter-alignBottom";
  static constexpr Name ALIGN_RIGHT_TOP = "alignRight-alignTop",
                        ALIGN_RIGHT_MIDDLE = "alignRight-alignMiddle",
                        ALIGN_RIGHT_BOTTOM = "alignRight-alignBottom";
  static const std::map<Name, Name> OPPOSITE_DIRECTION;  // by the constant's own name: "ALIGN_LEFT"

  // What something is aligned to: a rectangle, or a node, which stands for its bounds in its parent. Both
  // have to be measured in the units of the target's parent.
  struct Source {
    Rect box;
    double rotation = 0;
    Source(const Rect& rect) : box(rect) {}
    Source(const Node& node) : box(node.boundsInParent()), rotation(node.rotation) {}
  };
  // What is placed: a node, or a rectangle.
  class Target {
   public:
    Target(Node& node) : x(node.x), y(node.y), _node(&node) {}
    Target(Rect& rect) : x(rect.x), y(rect.y), _rect(&rect) {}
    double &x, &y;
    Rect box() const { return _node ? _node->boundsInParent() : *_rect; }
    Rect boxOnStage() const;  // in its parent's units while it is on no stage
    void width(double value);
    void height(double value);

   private:
    Node* _node = nullptr;
    Rect* _rect = nullptr;
  };
  static Rect getBounds(const Source& target) { return target.box; }

  // By what can be seen of the target: its pivot, and content on any side of its origin, make no difference.
  static void left(const Source& source, Target target, double offset = 0) {
    across(source, target, 0, offset);
  }
  static void center(const Source& source, Target target, double offset = 0) {
    across(source, target, 0.5, offset);
  }
  static void right(const Source& source, Target target, double offset = 0) {
    across(source, target, 1, offset);
  }
  static void top(const Source& source, Target target, double offset = 0) { down(source, target, 0, offset); }
  static void middle(const Source& source, Target target, double offset = 0) {
    down(source, target, 0.5, offset);
  }
  static void bottom(const Source& source, Target target, double offset = 0) {
    down(source, target, 1, offset);
  }

  static void leftTop(const Source& source, Target target, Point offsets = {}) {
    both(source, target, 0, 0, offsets);
  }
  static void leftMiddle(const Source& source, Target target, Point offsets = {}) {
    both(source, target, 0, 0.5, offsets);
  }
  static void leftBottom(const Source& source, Target target, Point offsets = {}) {
    both(source, target, 0, 1, offsets);
  }
  static void centerTop(const Source& source, Target target, Point offsets = {}) {
    both(source, target, 0.5, 0, offsets);
  }
  static void centerMiddle(const Source& source, Target target, Point offsets = {}) {
    both(source, target, 0.5, 0.5, offsets);
  }
  static void centerBottom(const Source& source, Target target, Point offsets = {}) {
    both(source, target, 0.5, 1, offsets);
  }
  static void rightTop(const Source& source, Target target, Point offsets = {}) {
    both(source, target, 1, 0, offsets);
  }
  static void rightMiddle(const Source& source, Target target, Point offsets = {}) {
    both(source, target, 1, 0.5, offsets);
  }
  static void rightBottom(const Source& source, Target target, Point offsets = {}) {
    both(source, target, 1, 1, offsets);
  }

  // By name: one of the six, or one across and one down, joined by "-". Anything else moves nothing.
  static void align(const Source& source, Target target, Name alignType, Point offsets = {});
  // Aligns nodes with one another, by one of the six: to the outermost, or to the mean of their centres.
  static void multiAlign(std::span<const std::shared_ptr<Node>> elements, Name alignType);

  static void position(Node& target, double x, double y, bool roundCoordinates = true);
  static void samePosition(const Node& source, Node& target, Point offset = {});

  static void scale(Node& target, double scaleX, double scaleY = 0);  // 0: the same as `scaleX`
  static void matchWidth(const Source& source, Target target, double difference = 0) {
    target.width(source.box.width + difference);
  }
  static void matchHeight(const Source& source, Target target, double difference = 0) {
    target.height(source.box.height + difference);
  }
  static void matchSize(const Source& source, Target target, Point difference = {}) {
    matchWidth(source, target, difference.x);
    matchHeight(source, target, difference.y);
  }

  // The pivot goes to half the size that the target has in its parent; an unscaled target stays where it is
  // drawn.
  static void pivotCenter(Node& target, bool keepLocation = true);

  // Mirrors the node where it stands.
  static constexpr Name FLIP_HORIZONTAL = "flipHorizontal", FLIP_VERTICAL = "flipVertical";
  static void flip(Node& obj, Name orientation);

  // Scales the target into a share of the source's box, centred; with `invertFit` it covers the box instead.
  // What has no size keeps the scale 1.
  static void fit(const Source& source, Node& target, bool shrinkOnly = true, double differencePercentage = 1,
                  bool invertFit = false, Point offsets = {});
  // The same for a box around the target, whatever the target's own size. The box is changed: it is then as
  // large as it looks, and stands where the target's upper left corner went.
  static void fitRect(const Source& source, Node& target, Rect& rect, double differencePercentage = 1);

  // Beside the source, on the first side that has room: left, right, above, below, else on top of it. Gives
  // the side.
  static Name placeAround(const Source& source, Target target, Point distance = {},
                          Point screenPadding = {10, 10});
  // Moves a target that juts out of the stage back onto it, and says by how much.
  static Point keepOnScreen(Target target, Point padding = {});

  // Along a curve, while it scales.
  static std::shared_ptr<platform::Tween> flyPath(Node& target, Point destination, Flight flight = {});
  // Along a bow on the left of the way: above it for a flight to the right. Without a scale the target
  // shrinks to nothing.
  static void flyBalisticPath(Node& target, Point destination, Flight flight = {});

  // The same place in the target's units; (0, 0) when one of them is missing.
  static Point localToLocal(const Node* source, const Node* target, Point point);

 private:
  // `share`: how much of the free room lies before the target.
  static void across(const Source& source, Target target, double share, double offset);
  static void down(const Source& source, Target target, double share, double offset);
  static void both(const Source& source, Target target, double shareAcross, double shareDown, Point offsets) {
    across(source, target, shareAcross, offsets.x);
    down(source, target, shareDown, offsets.y);
  }
};

}  // namespace core
