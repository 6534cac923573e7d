#include "core/utils/DisplayUtil.h"

#include <numbers>

#include "core/utils/AlignUtil.h"
#include "core/utils/ObjectUtil.h"
#include "platform/Machine.h"
#include "platform/device/Window.h"
#include "platform/display/Touch.h"

using namespace platform;

namespace core {
namespace {

void drawPie(Shape& shape, double percentage, double radius, Point centre, double rotation, int sides) {
  sides = std::max(sides, 3);
  double reach = radius / std::cos(std::numbers::pi / sides);  // the middle of each side lies on the circle
  auto corner = [&](double share) {
    double angle = share * 2 * std::numbers::pi + rotation;
    shape.lineTo(centre + Point{std::cos(angle), std::sin(angle)} * reach);
  };
  shape.moveTo(centre);
  double whole = std::floor(percentage * sides);
  for (int i = 0; i <= whole; ++i) corner(double(i) / sides);
  if (whole != percentage * sides) corner(percentage);
}

}  // namespace

std::shared_ptr<TextField> DisplayUtil::createTextField(std::string font, double size, uint32_t color,
                                                        double width, double height,
                                                        std::vector<TextEffect> filters, Align align,
                                                        bool bold, double alpha) {
  TextFormat format{std::move(font), size, color, bold};
  format.hAlign = align;
  format.effects = std::move(filters);
  auto field = make<TextField>(width, height, "", std::move(format));
  field->alpha = alpha;
  field->touchable = false;
  return field;
}

std::shared_ptr<TextField> DisplayUtil::createTextFieldFromStyle(const TextStyle& style) {
  auto field = make<TextField>(style.width, style.height);
  TextStyle::applyStyle(*field, style);
  field->touchable = false;
  return field;
}

void DisplayUtil::playAndDispose(MovieClip& target, const Call<>& callback, int currentFrame) {
  target.loop = false;
  target.on(MovieClip::COMPLETE, {target, [&target, callback] {
                                    target.dispose();
                                    callback();
                                  }});
  target.frame(currentFrame);
  target.play();
}

std::shared_ptr<Tween> DisplayUtil::fade(Node& target, double duration, bool destroy) {
  machine().tweens.killAll(target);
  auto done = [&target, destroy] {
    if (destroy) return target.dispose();
    target.visible(false);
    target.alpha = 1;
  };
  return machine().tweens.to(target, duration, {{&target.alpha, 0}}, {.done = {target, done}});
}

std::shared_ptr<Tween> DisplayUtil::shrink(Node& target, double duration, bool destroy) {
  machine().tweens.killAll(target);
  AlignUtil::pivotCenter(target);
  auto done = [&target, destroy] { destroy ? target.dispose() : target.visible(false); };
  return machine().tweens.to(target, duration, {{&target.scaleX, 0}, {&target.scaleY, 0}},
                             {.ease = ease::backIn, .done = {target, done}});
}

std::shared_ptr<Sequence> DisplayUtil::jiggle(Node& target, double speed, int jiggleSteps, int repeat,
                                              double repeatDelay) {
  machine().tweens.killAll(target);
  AlignUtil::pivotCenter(target);
  const double y = target.y, rotation = target.rotation, tilt = std::numbers::pi / 12;
  SequenceOptions options{.delay = machine().random(), .repeat = repeat, .repeatDelay = repeatDelay};
  auto jiggle = std::make_shared<Sequence>(machine().tweens, target, options);
  jiggle->then(target, 0.2 / speed, {{&target.y, y - 10}});
  for (int i = 0; i < jiggleSteps; ++i) {
    jiggle->then(target, 0.1 / speed, {{&target.rotation, -tilt}});
    jiggle->then(target, 0.1 / speed, {{&target.rotation, tilt}});
  }
  jiggle->then(target, 0.2 / speed, {{&target.y, y}, {&target.rotation, rotation}});
  jiggle->play();
  return jiggle;
}

void DisplayUtil::reset(Node& target) {
  target.rotation = target.pivotX = target.pivotY = target.x = target.y = 0;
  target.scaleX = target.scaleY = target.alpha = 1;
}

void DisplayUtil::position(Node& target, const Value& pos, Point offset) {
  if (!pos.isMap()) return;
  target.x = ObjectUtil::toNumber(pos["x"], target.x) + offset.x;
  target.y = ObjectUtil::toNumber(pos["y"], target.y) + offset.y;
}

void DisplayUtil::addTouchAction(Node& target, TouchActions actions, bool useHandCursor,
                                 bool clearPreviousActions) {
  if (clearPreviousActions) clearTouchActions(target);
  target.handCursor = useHandCursor;
  auto onTouch = [&target, actions = std::move(actions), over = false](const TouchEvent& event) mutable {
    const Touch* touch = event.on(target);
    if (!touch) {
      over = false;
      return actions.onRollOut();
    }
    switch (touch->phase) {
      case Phase::began: return actions.onPress();
      case Phase::ended: return actions.onRelease();
      case Phase::moved: return actions.onMove();
      case Phase::hover:
        if (!std::exchange(over, true)) actions.onRollOver();
    }
  };
  target.on(TouchEvent::TOUCH, {target, std::move(onTouch)});
}

void DisplayUtil::clearTouchActions(Node& target) {
  target.handCursor = false;
  target.off(TouchEvent::TOUCH);
}

std::optional<Rect> DisplayUtil::toRectangle(const Value& obj) {
  std::optional<Rect> rectangle;
  take(obj, rectangle);
  return rectangle;
}

std::optional<Point> DisplayUtil::toPoint(const Value& obj) {
  std::optional<Point> point;
  take(obj, point);
  return point;
}

void DisplayUtil::drawPieMask(Shape& shape, double percentage, double radius, Point centre, double rotation,
                              int sides, uint32_t color) {
  shape.clear();
  shape.fill(color);
  drawPie(shape, percentage, radius, centre, rotation, sides);
}

void DisplayUtil::drawPieMaskTextured(Shape& shape, Region texture, double percentage, double radius,
                                      Point centre, double rotation, int sides) {
  shape.clear();
  shape.fill(std::move(texture));
  drawPie(shape, percentage, radius, centre, rotation, sides);
}

std::shared_ptr<Image> DisplayUtil::showArrow(Region texture, Point pos, double angle, double scale,
                                              double delay, double displacement, std::optional<Point> pivot) {
  bool wide = texture.width > texture.height;
  Point foot = pivot.value_or(wide ? Point{0, texture.height / 2} : Point{texture.width / 2, texture.height});
  auto arrow = make<Image>(std::move(texture));
  if (std::isnan(angle)) angle = 0;
  arrow->pivotX = foot.x, arrow->pivotY = foot.y;
  arrow->scaleX = arrow->scaleY = scale;
  arrow->rotation = angle;
  arrow->x = pos.x, arrow->y = pos.y;
  arrow->touchable = false;
  if (displacement != 0 && delay != 0) {
    Point way = wide ? Point{std::cos(angle), std::sin(angle)} : Point{std::sin(angle), -std::cos(angle)};
    Point there = pos + way * displacement;
    machine().tweens.to(*arrow, delay, {{&arrow->x, there.x}, {&arrow->y, there.y}},
                        {.repeat = -1, .yoyo = true});
  }
  return arrow;
}

std::string_view DisplayUtil::getMobileDeviceType(double fullScreenWidth, double fullScreenHeight) {
  double inches = std::hypot(fullScreenWidth, fullScreenHeight) / machine().window->density();
  return inches < PHONE_DIAGONAL_THRESHOLD_INCHES ? PHONE : TABLET;
}

std::string_view DisplayUtil::getPlatform(bool isMobile) {
  const std::string& system = machine().device.system;
  if (!isMobile) return FACEBOOK_SYSTEM;
  if (system.find("iPhone") != system.npos) return IOS_SYSTEM;
  return system.find("Linux") != system.npos ? ANDROID_SYSTEM : OTHER_SYSTEM;
}

DeviceInfoVO DisplayUtil::getMobileDeviceInfo() {
  DeviceInfoVO info;
  info.fillByCM(machine().device);
  return info;
}

const std::string& DisplayUtil::getMACAddress() { return machine().device.hardwareAddress; }

}  // namespace core
