#include "core/utils/AlignUtil.h"

#include <algorithm>
#include <array>
#include <optional>

#include "core/utils/MathUtil.h"
#include "platform/Machine.h"
#include "platform/display/Stage.h"

using platform::machine;
using platform::Rect;

namespace core {
namespace {

double rounded(double value) { return AlignUtil::ROUND_COORDINATES ? platform::roundHalfUp(value) : value; }

// The share of the free room that lies before the target, for the names of one direction.
using Names = std::array<std::string_view, 3>;
constexpr Names acrossNames{AlignUtil::ALIGN_LEFT, AlignUtil::ALIGN_CENTER, AlignUtil::ALIGN_RIGHT};
constexpr Names downNames{AlignUtil::ALIGN_TOP, AlignUtil::ALIGN_MIDDLE, AlignUtil::ALIGN_BOTTOM};

std::optional<double> share(const Names& names, std::string_view name) {
  auto found = std::ranges::find(names, name);
  if (found == names.end()) return std::nullopt;
  return double(found - names.begin()) / 2;
}

}  // namespace

void AlignUtil::across(const Source& source, Node& target, double share, double offset) {
  target.x = 0;
  Rect box = target.boundsInParent();
  target.x = rounded(source.box.x + (source.box.width - box.width) * share - box.x + offset);
}

void AlignUtil::down(const Source& source, Node& target, double share, double offset) {
  target.y = 0;
  Rect box = target.boundsInParent();
  target.y = rounded(source.box.y + (source.box.height - box.height) * share - box.y + offset);
}

void AlignUtil::align(const Source& source, Node& target, std::string_view alignType, Point offsets) {
  size_t joint = alignType.find('-');
  auto shareAcross = share(acrossNames, alignType.substr(0, joint));
  auto shareDown = share(downNames, joint == alignType.npos ? alignType : alignType.substr(joint + 1));
  if (joint != alignType.npos && !(shareAcross && shareDown)) return;
  if (shareAcross) across(source, target, *shareAcross, offsets.x);
  if (shareDown) down(source, target, *shareDown, offsets.y);
}

void AlignUtil::multiAlign(std::span<const std::shared_ptr<Node>> elements, std::string_view alignType) {
  auto shareAcross = share(acrossNames, alignType), shareDown = share(downNames, alignType);
  if (elements.empty() || !(shareAcross || shareDown)) return;
  double part = shareAcross ? *shareAcross : *shareDown;
  auto size = [&](const Node& node) { return shareAcross ? node.width() : node.height(); };
  auto start = [&](Node& node) -> double& { return shareAcross ? node.x : node.y; };
  auto place = [&](const std::shared_ptr<Node>& node) { return start(*node) + size(*node) * part; };

  Node* reference = elements[0].get();
  if (part == 0)
    reference = std::ranges::min_element(elements, {}, place)->get();
  else if (part == 1)
    reference = std::ranges::max_element(elements, {}, place)->get();
  else {
    double sum = 0;
    for (auto& element : elements) sum += place(element);
    start(*reference) = sum / double(elements.size()) - size(*reference) / 2;
  }
  for (auto& element : elements)
    if (element.get() != reference) align(*reference, *element, alignType);
}

void AlignUtil::samePosition(const Node& source, Node& target, Point offset) {
  target.x = source.x + offset.x;
  target.y = source.y + offset.y;
}

void AlignUtil::pivotCenter(Node& target, bool keepLocation) {
  Point old{std::trunc(target.pivotX), std::trunc(target.pivotY)};
  Point centre{rounded(target.width() / 2), rounded(target.height() / 2)};
  target.pivotX = centre.x, target.pivotY = centre.y;
  if (!keepLocation) return;
  target.x += centre.x - old.x;
  target.y += centre.y - old.y;
}

void AlignUtil::fit(const Source& source, Node& target, bool shrinkOnly, double differencePercentage,
                    bool invertFit, Point offsets) {
  target.scaleX = target.scaleY = 1;
  target.rotation = 0;
  double scaleX = source.box.width * differencePercentage / target.width();
  double scaleY = source.box.height * differencePercentage / target.height();
  double scale = invertFit ? std::max(scaleX, scaleY) : std::min(scaleX, scaleY);
  bool sound = scale > 0 && std::isfinite(scale);
  if (sound && (!shrinkOnly || scale < 1)) target.scaleX = target.scaleY = scale;
  target.rotation = source.rotation;
  centerMiddle(source, target, offsets);
}

std::string_view AlignUtil::placeAround(const Rect& source, Node& target, Point distance,
                                        Point screenPadding) {
  double width = target.width(), height = target.height();
  std::string_view side = ALIGN_CENTER_MIDDLE;
  if (double x = source.x - width - distance.x; x >= 0) {
    side = ALIGN_LEFT;
    target.x = x;
  } else if (source.right() + width + distance.x <= STAGE_WIDTH) {
    side = ALIGN_RIGHT;
    target.x = source.right() + distance.x;
  } else if (double y = source.y - height - distance.y; y >= 0) {
    side = ALIGN_TOP;
    target.y = y;
  } else if (source.bottom() + height + distance.y <= STAGE_HEIGHT) {
    side = ALIGN_BOTTOM;
    target.y = source.bottom() + distance.y;
  }
  if (side == ALIGN_LEFT || side == ALIGN_RIGHT)
    middle(source, target, distance.y);
  else if (side == ALIGN_TOP || side == ALIGN_BOTTOM)
    center(source, target, distance.x);
  else
    centerMiddle(source, target, distance);
  keepOnScreen(target, screenPadding);
  return side;
}

AlignUtil::Point AlignUtil::keepOnScreen(Node& target, Point padding) {
  Rect box = target.stage() ? target.bounds(target.stage()) : target.boundsInParent();
  Point shift;
  if (box.x < 0) shift.x = padding.x - box.x;
  if (box.y < 0) shift.y = padding.y - box.y;
  if (box.right() > STAGE_WIDTH) shift.x = STAGE_WIDTH - box.right() - padding.x;
  if (box.bottom() > STAGE_HEIGHT) shift.y = STAGE_HEIGHT - box.bottom() - padding.y;
  shift = {rounded(shift.x), rounded(shift.y)};
  target.x = rounded(target.x + shift.x);
  target.y = rounded(target.y + shift.y);
  return shift;
}

std::shared_ptr<platform::Tween> AlignUtil::flyPath(Node& target, Point destination, Flight flight) {
  if (std::isnan(flight.scale)) flight.scale = 1;
  Point start{target.x, target.y}, scale{flight.scale, flight.scale};
  auto& way = flight.points;
  if (way.empty()) {
    double reach = flight.curvatureFactor * (destination - start).length();
    Point aside = MathUtil::toCartesian({reach, double(MathUtil::randomInt(0, 360))});
    if (flight.ballistic) aside.y = -std::fabs(aside.y);
    way = {(start + destination) * 0.5 + aside};
  }
  if (flight.from) {
    scale = {std::exchange(target.scaleX, flight.scale), std::exchange(target.scaleY, flight.scale)};
    target.x = destination.x, target.y = destination.y;
    std::ranges::reverse(way);
    destination = start;
  }
  way.push_back(destination);
  return machine().tweens.along(target, flight.duration > 0 ? flight.duration : FLY_PATH_DURATION,
                                {&target.x, &target.y, std::move(way)},
                                {{&target.scaleX, scale.x}, {&target.scaleY, scale.y}},
                                {.delay = flight.delay,
                                 .ease = platform::ease::cubicInOut,
                                 .start = {target, [&target] { target.visible(true); }},
                                 .done = std::move(flight.onComplete)});
}

void AlignUtil::flyBalisticPath(Node& target, Point destination, Flight flight) {
  Point start{target.x, target.y}, way = destination - start;
  flight.points = {(start + destination) * 0.5 + Point{way.y, -way.x} * flight.curvatureFactor};
  if (std::isnan(flight.scale)) flight.scale = 0;
  flyPath(target, destination, std::move(flight));
}

AlignUtil::Point AlignUtil::localToLocal(const Node* source, const Node* target, Point point) {
  return source && target ? target->fromStage(source->toStage(point)) : Point();
}

}  // namespace core
