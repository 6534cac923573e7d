#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/ui/TextStyle.h"
#include "core/vos/DeviceInfoVO.h"
#include "platform/animation/MovieClip.h"
#include "platform/display/Shape.h"
#include "platform/time/Sequence.h"

namespace core {

// What views do again and again, and what the game asks about the device.
class DisplayUtil {
 public:
  using Node = platform::Node;
  using Point = platform::Point;

  // Text fields that take no touches.
  static std::shared_ptr<platform::TextField> createTextField(std::string font, double size, uint32_t color,
                                                              double width, double height,
                                                              std::vector<platform::TextEffect> filters = {},
                                                              platform::Align align = platform::Align::centre,
                                                              bool bold = false, double alpha = 1);
  static std::shared_ptr<platform::TextField> createTextFieldFromStyle(const TextStyle& style);

  // Plays the clip once. At its end it is disposed, then the callback runs; so that mustn't belong to the
  // clip.
  static void playAndDispose(platform::MovieClip& target, const platform::Call<>& callback = {},
                             int currentFrame = 0);
  // Both stop what moves the target. Without `destroy` it is hidden at the end; a faded one has its alpha
  // back by then, a shrunk one keeps the scale 0.
  static std::shared_ptr<platform::Tween> fade(Node& target, double duration = 0.3, bool destroy = true);
  static std::shared_ptr<platform::Tween> shrink(Node& target, double duration = 0.3, bool destroy = true);

  // Hops and wobbles, first within a second, then `repeat` times more (-1 = for ever).
  static std::shared_ptr<platform::Sequence> jiggle(Node& target, double speed = 1, int jiggleSteps = 3,
                                                    int repeat = -1, double repeatDelay = 1);

  // Back to how a node is made: at (0, 0), unscaled, level, opaque.
  static void reset(Node& target);
  // Each coordinate only where the plain data names it; then the offset is added.
  static void position(Node& target, const platform::Value& pos, Point offset = {});

  struct TouchActions {
    platform::Call<> onPress, onRelease, onMove, onRollOver, onRollOut;
  };
  // Clearing removes every touch listener of the target, whoever added it.
  static void addTouchAction(Node& target, TouchActions actions, bool useHandCursor = true,
                             bool clearPreviousActions = true);
  static void clearTouchActions(Node& target);

  // From plain data; none for none.
  static std::optional<platform::Rect> toRectangle(const platform::Value& obj);
  static std::optional<Point> toPoint(const platform::Value& obj);

  // A slice of a polygon that covers the whole circle, clockwise from `rotation` on. Replaces what the shape
  // held.
  static void drawPieMask(platform::Shape& shape, double percentage, double radius = 50, Point centre = {},
                          double rotation = 0, int sides = 6, uint32_t color = 0);
  static void drawPieMaskTextured(platform::Shape& shape, platform::Region texture, double percentage,
                                  double radius = 50, Point centre = {}, double rotation = 0, int sides = 6);

  // An arrow that bobs to and fro along its own direction: a wide picture points sideways, a tall one
  // upright. `delay`: the seconds of one sweep.
  static std::shared_ptr<platform::Image> showArrow(platform::Region texture, Point pos, double angle = 0,
                                                    double scale = 1, double delay = 0.3,
                                                    double displacement = 20,
                                                    std::optional<Point> pivot = {});

  static constexpr std::string_view PHONE = "phone", TABLET = "tablet";
  static constexpr std::string_view FACEBOOK_SYSTEM = "FB", IOS_SYSTEM = "iOS", ANDROID_SYSTEM = "Android",
                                    OTHER_SYSTEM = "OtherOS";
  static constexpr std::string_view APPLE_SYSTEM = "Apple", AMAZON_SYSTEM = "Amazon";  // makers of devices
  static constexpr double PHONE_DIAGONAL_THRESHOLD_INCHES = 6;

  static std::string_view getMobileDeviceType(double fullScreenWidth,
                                              double fullScreenHeight);  // by the diagonal
  static std::string_view getPlatform(bool isMobile = true);
  static DeviceInfoVO getMobileDeviceInfo();
  static const std::string& getMACAddress();
};

}  // namespace core
