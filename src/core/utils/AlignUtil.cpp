/*
 * Computes places and scales from bounding boxes and writes them straight to a node or a
 * rectangle. Most alignment comes down to across and down, which put a share of the free room
 * before the target: 0, 0.5 or 1. The named alignments translate names into these shares, while
 * fitting and placing beside something first settle a scale or a side and then align. The source's
 * box is measured once, when the Source is made, so later changes to that node don't count.
 * Flights turn their settings into a list of points for a tween.
 */
#include "core/utils/AlignUtil.h"

#include <algorithm>
#include <array>
#include <optional>

#include "core/utils/MathUtil.h"
#include "platform/Machine.h"
#include "platform/display/Stage.h"

using platform::machine;

namespace core {
namespace {

double rounded(double value) { return AlignUtil::ROUND_COORDINATES ? platform::roundHalfUp(value) : value; }

// The share of the free room that lies before the target, for the names of one direction.
using Names = std::array<AlignUtil::Name, 3>;
// The position in the array, halved, is the share, so the order has to stay start, middle, end:
// ALIGN_RIGHT at index 2 gives 1.
constexpr Names acrossNames{AlignUtil::ALIGN_LEFT, AlignUtil::ALIGN_CENTER, AlignUtil::ALIGN_RIGHT};
constexpr Names downNames{AlignUtil::ALIGN_TOP, AlignUtil::ALIGN_MIDDLE, AlignUtil::ALIGN_BOTTOM};

std::optional<double> share(const Names& names, AlignUtil::Name name) {
  auto found = std::ranges::find(names, name);
  if (found == names.end()) return std::nullopt;
  return double(found - names.begin()) / 2;
}

// By how much something has to be scaled; 1 when one of the sizes allows none.
double scaleInto(const platform::Rect& box, double width, double height, double part, bool cover = false) {
  // Content of 400 x 100 in a box of 200 x 100 has the ratios 0.5 and 1: it fits at 0.5 and covers
  // at 1. A size of 0 can make a ratio infinite or NaN, which the last line turns into 1.
  double scaleX = box.width * part / width, scaleY = box.height * part / height;
  double scale = cover ? std::max(scaleX, scaleY) : std::min(scaleX, scaleY);
  return scale > 0 && std::isfinite(scale) ? scale : 1;
}

}  // namespace

// The values are the constants' contents, such as "alignRight", so a result can't serve as the key
// of another lookup.
const std::map<AlignUtil::Name, AlignUtil::Name> AlignUtil::OPPOSITE_DIRECTION{
    {"ALIGN_NONE", ALIGN_NONE},
    {"ALIGN_LEFT", ALIGN_RIGHT},
    {"ALIGN_CENTER", ALIGN_CENTER},
    {"ALIGN_RIGHT", ALIGN_LEFT},
    {"ALIGN_TOP", ALIGN_BOTTOM},
    {"ALIGN_MIDDLE", ALIGN_MIDDLE},
    {"ALIGN_BOTTOM", ALIGN_TOP},
    {"ALIGN_LEFT_TOP", ALIGN_RIGHT_BOTTOM},
    {"ALIGN_LEFT_MIDDLE", ALIGN_RIGHT_MIDDLE},
    {"ALIGN_LEFT_BOTTOM", ALIGN_RIGHT_TOP},
    {"ALIGN_CENTER_TOP", ALIGN_CENTER_BOTTOM},
    {"ALIGN_CENTER_MIDDLE", ALIGN_CENTER_MIDDLE},
    {"ALIGN_CENTER_BOTTOM", ALIGN_CENTER_TOP},
    {"ALIGN_RIGHT_TOP", ALIGN_LEFT_BOTTOM},
    {"ALIGN_RIGHT_MIDDLE", ALIGN_LEFT_MIDDLE},
    {"ALIGN_RIGHT_BOTTOM", ALIGN_LEFT_TOP}};

void AlignUtil::Target::width(double value) {
  if (_node)
    _node->width(value);
  else
    _rect->width = value;
}

void AlignUtil::Target::height(double value) {
  if (_node)
    _node->height(value);
  else
    _rect->height = value;
}

AlignUtil::Rect AlignUtil::Target::boxOnStage() const {
  return _node && _node->stage() ? _node->bounds(_node->stage()) : box();
}

void AlignUtil::across(const Source& source, Target target, double share, double offset) {
  // With x at 0, the box tells how far the visible edge lies from x, whatever the pivot. For a
  // source at 100, 200 wide, and a target 50 wide whose edge lies 10 left of its x, the share 0.5
  // gives 100 + 75 + 10 = 185.
  target.x = 0;
  Rect box = target.box();
  target.x = rounded(source.box.x + (source.box.width - box.width) * share - box.x + offset);
}

void AlignUtil::down(const Source& source, Target target, double share, double offset) {
  target.y = 0;
  Rect box = target.box();
  target.y = rounded(source.box.y + (source.box.height - box.height) * share - box.y + offset);
}

void AlignUtil::align(const Source& source, Target target, Name alignType, Point offsets) {
  // Without a "-" both lookups get the whole name, and at most one of them finds it. A joined name
  // needs both halves to be known before anything moves, so a half-wrong one doesn't shift the
  // target in one direction only.
  size_t joint = alignType.find('-');
  auto shareAcross = share(acrossNames, alignType.substr(0, joint));
  auto shareDown = share(downNames, joint == alignType.npos ? alignType : alignType.substr(joint + 1));
  if (joint != alignType.npos && !(shareAcross && shareDown)) return;
  if (shareAcross) across(source, target, *shareAcross, offsets.x);
  if (shareDown) down(source, target, *shareDown, offsets.y);
}

void AlignUtil::multiAlign(std::span<const std::shared_ptr<Node>> elements, Name alignType) {
  auto shareAcross = share(acrossNames, alignType), shareDown = share(downNames, alignType);
  if (elements.empty() || !(shareAcross || shareDown)) return;
  double part = shareAcross ? *shareAcross : *shareDown;
  auto size = [&](const Node& node) { return shareAcross ? node.width() : node.height(); };
  auto start = [&](Node& node) -> double& { return shareAcross ? node.x : node.y; };
  auto place = [&](const std::shared_ptr<Node>& node) { return start(*node) + size(*node) * part; };

  // One element is the reference that the others are aligned to. For an outer edge it is the
  // element that already lies furthest out, and it stays where it is.
  Node* reference = elements[0].get();
  if (part == 0)
    reference = std::ranges::min_element(elements, {}, place)->get();
  else if (part == 1)
    reference = std::ranges::max_element(elements, {}, place)->get();
  else {
    // Centres at 10, 20 and 60 have the mean 30. The first element is moved there, and the others
    // then follow it.
    double sum = 0;
    for (auto& element : elements) sum += place(element);
    start(*reference) = sum / double(elements.size()) - size(*reference) / 2;
  }
  for (auto& element : elements)
    if (element.get() != reference) align(*reference, *element, alignType);
}

void AlignUtil::position(Node& target, double x, double y, bool roundCoordinates) {
  target.x = roundCoordinates ? platform::roundHalfUp(x) : x;
  target.y = roundCoordinates ? platform::roundHalfUp(y) : y;
}

void AlignUtil::samePosition(const Node& source, Node& target, Point offset) {
  target.x = source.x + offset.x;
  target.y = source.y + offset.y;
}

void AlignUtil::scale(Node& target, double scaleX, double scaleY) {
  target.scaleX = scaleX;
  target.scaleY = scaleY == 0 || std::isnan(scaleY) ? scaleX : scaleY;
}

void AlignUtil::pivotCenter(Node& target, bool keepLocation) {
  // At scale 1, moving the pivot from 0 to 50 draws the node 50 further left, so x grows by the
  // same 50 to make up for it.
  Point old{std::trunc(target.pivotX), std::trunc(target.pivotY)};
  Point centre{rounded(target.width() / 2), rounded(target.height() / 2)};
  target.pivotX = centre.x, target.pivotY = centre.y;
  if (!keepLocation) return;
  target.x += centre.x - old.x;
  target.y += centre.y - old.y;
}

void AlignUtil::flip(Node& obj, Name orientation) {
  // A negated scale mirrors about the pivot, which moves the bounds unless the pivot is in their
  // middle. Bounds from 0 to 100 with the pivot at 0 become -100 to 0, and x then gets 100 added.
  Rect before = obj.boundsInParent();
  if (orientation == FLIP_HORIZONTAL) obj.scaleX = -obj.scaleX;
  if (orientation == FLIP_VERTICAL) obj.scaleY = -obj.scaleY;
  Rect after = obj.boundsInParent();
  obj.x += before.x - after.x;
  obj.y += before.y - after.y;
}

void AlignUtil::fit(const Source& source, Node& target, bool shrinkOnly, double differencePercentage,
                    bool invertFit, Point offsets) {
  // Scale and rotation are undone first because the measured size depends on them. The source's
  // rotation is put on after the fitting scale is known, and centring comes last as it needs the
  // final bounds.
  scale(target, 1);
  target.rotation = 0;
  double fitting = scaleInto(source.box, target.width(), target.height(), differencePercentage, invertFit);
  if (!shrinkOnly || fitting < 1) scale(target, fitting);
  target.rotation = source.rotation;
  centerMiddle(source, target, offsets);
}

void AlignUtil::fitRect(const Source& source, Node& target, Rect& rect, double differencePercentage) {
  double fitting = scaleInto(source.box, rect.width, rect.height, differencePercentage);
  scale(target, fitting);
  target.rotation = source.rotation;
  // Centring needs the final size: a box of 100 x 50 in 200 x 200 gets the scale 2, becomes 200 x
  // 100 and lands 50 below the source's top.
  rect.width *= fitting, rect.height *= fitting;
  centerMiddle(source, rect);
  Rect own = target.bounds(nullptr);
  // Takes off the scaled distance from the pivot to the content's edge. With own.x 0, a pivot of
  // 20 and a scale of 0.5, x ends up 10 to the right of the box's left edge.
  target.x = rounded(rect.x - (own.x - target.pivotX) * fitting);
  target.y = rounded(rect.y - (own.y - target.pivotY) * fitting);
}

AlignUtil::Name AlignUtil::placeAround(const Source& source, Target target, Point distance,
                                       Point screenPadding) {
  // The tests compare the source's box with 0 and the stage's size, so they presume stage units.
  // With a source at x 100, a target 80 wide and a distance of 10, there are 10 left over, so it
  // goes left and ends at 90.
  const Rect &box = source.box, own = target.box();
  Name side = ALIGN_CENTER_MIDDLE;
  if (box.x - own.width - distance.x >= 0) {
    side = ALIGN_LEFT;
    // A box of no width stands for the source's edge: aligning right to it puts the target's right
    // edge there.
    right(Rect{box.x}, target, -distance.x);
  } else if (box.right() + own.width + distance.x <= STAGE_WIDTH) {
    side = ALIGN_RIGHT;
    left(Rect{box.right()}, target, distance.x);
  } else if (box.y - own.height - distance.y >= 0) {
    side = ALIGN_TOP;
    bottom(Rect{0, box.y}, target, -distance.y);
  } else if (box.bottom() + own.height + distance.y <= STAGE_HEIGHT) {
    side = ALIGN_BOTTOM;
    top(Rect{0, box.bottom()}, target, distance.y);
  }
  // Along the chosen side the target is centred, and the other part of the distance only shifts it
  // from there.
  if (side == ALIGN_LEFT || side == ALIGN_RIGHT)
    middle(source, target, distance.y);
  else if (side == ALIGN_TOP || side == ALIGN_BOTTOM)
    center(source, target, distance.x);
  else
    centerMiddle(source, target, distance);
  keepOnScreen(target, screenPadding);
  return side;
}

AlignUtil::Point AlignUtil::keepOnScreen(Target target, Point padding) {
  // The padding counts only once an edge is crossed: at x -5 with a padding of 10 the target moves
  // by 15, while at x 3 it stays. For a box that crosses both opposite edges, the right and lower
  // ones decide, as they are tested last.
  Rect box = target.boxOnStage();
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
    // For a way of 200 and a factor of 0.3 the curve's point lies 60 from the middle, in a random
    // direction. A ballistic flight turns a downward one up.
    double reach = flight.curvatureFactor * (destination - start).length();
    Point aside = MathUtil::toCartesian({reach, double(MathUtil::randomInt(0, 360))});
    if (flight.ballistic) aside.y = -std::fabs(aside.y);
    way = {(start + destination) * 0.5 + aside};
  }
  // Flies the same curve backwards: the target jumps to the destination with the given scale, and
  // its former place and scale become the goals. The points are reversed to match, before the end
  // point is added.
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
  // The way turned by a quarter, shortened by the factor: for a way of (100, 0) and 0.3 the point
  // lies 30 above the middle. It replaces points that the caller gave.
  flight.points = {(start + destination) * 0.5 + Point{way.y, -way.x} * flight.curvatureFactor};
  // Has to be settled here, since flyPath would take a scale that isn't given as 1.
  if (std::isnan(flight.scale)) flight.scale = 0;
  flyPath(target, destination, std::move(flight));
}

AlignUtil::Point AlignUtil::localToLocal(const Node* source, const Node* target, Point point) {
  return source && target ? target->fromStage(source->toStage(point)) : Point();
}

}  // namespace core
