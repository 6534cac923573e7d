#pragma once

#include <optional>
#include <string_view>

#include "core/ui/TextStyle.h"
#include "platform/display/Node.h"

namespace core {

// Places, sizes and text styles of the views, from the game data: a tree whose entries have paths such as
// "MapScreen.questsButton.label". What is missing has no effect: views need not test for it.
class LayoutManager {
 public:
  using Value = platform::Value;
  using Node = platform::Node;
  using Point = platform::Point;

  inline static Value LAYOUT_DATA;
  // The design size in landscape.
  inline static Point DEFAULT_LAYOUT_SIZE;
  static Point getDefaultLayoutSize(bool isLandscape = true);  // portrait: fixed when first asked for

  // The stage on which the values' places were drawn, however the present one stands. On any other one,
  // things that keep to the right or lower edge keep their distance from it.
  inline static bool DRAWN_UPRIGHT = false;
  static Point drawnSize() { return getDefaultLayoutSize(!DRAWN_UPRIGHT); }

  static Value ask(std::string_view path);  // undefined when there is none
  static std::optional<Point> askPoint(std::string_view path);
  static std::optional<platform::Rect> askRectangle(std::string_view path);
  // The additions fill what the entry leaves out.
  static TextStyle askStyle(std::string_view path, const Value& additions = {}) {
    return TextStyle(ask(path), additions);
  }

  // `source`: a path, or the entry itself. Each sets only what the entry names.
  static void position(Node& target, const Value& source, Point offset = {});
  // As far from the stage's right or lower edge as the entry is from this edge of the drawn stage.
  static void positionFromRight(Node& target, const Value& source);
  static void positionFromBottom(Node& target, const Value& source);
  // Sliced pictures and nodes without a size take the entry's width and height, all others its scales if it
  // has them.
  static void scale(Node& target, const Value& source);
  static void apply(Node& target, const Value& source);  // place, scale, rotation and alpha

  static void roundParameters(Node& target);  // size and place to whole numbers

 private:
  inline static std::optional<Point> _portraitSize;
};

}  // namespace core
