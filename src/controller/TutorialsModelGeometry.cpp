// Where the bubbles, the arrow and the text of a lesson stand.
#include <algorithm>
#include <numbers>

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "core/managers/LayoutManager.h"
#include "core/ui/Button.h"
#include "core/utils/AlignUtil.h"
#include "core/utils/ObjectUtil.h"
#include "model/GameModel.h"
#include "model/TutorialsModel.h"
#include "platform/Machine.h"
#include "platform/base/Log.h"
#include "view/game/elements/Gem.h"

using namespace platform;
using core::AlignUtil;
using core::LayoutManager;
using core::ObjectUtil;

namespace game {
namespace {

constexpr double MOST_CELLS = 10;

// A name in the layout, a list of the object's fields, or the object itself.
Value processEntry(const Value& entry, std::initializer_list<const char*> fields) {
  if (entry.isText()) return ObjectUtil::cloneObject(LayoutManager::ask("TutorialObjects." + entry.text()));
  if (!entry.isList()) return entry;
  Value object = Value::map();
  for (int place = 0; const char* field : fields) object.set(field, entry[place++]);
  return object;
}

bool standsStill(const Node* node) {
  const Tweens& tweens = machine().tweens;
  for (; node; node = node->parent())
    if (tweens.moves(node->x) || tweens.moves(node->y) || tweens.moves(node->pivotX)) return false;
  return true;
}

// A thing that is hidden, or a button that does nothing just now, is no lesson's.
bool isReady(const Node* node) {
  auto button = dynamic_cast<const core::Button*>(node);
  bool ready = node && (!button || button->isEnabled());
  for (; node; node = node->parent()) ready = ready && node->visible();
  return ready;
}

void moveTo(Value& bubble, const Rect& rect) {
  bubble.set("x", rect.x), bubble.set("y", rect.y);
  bubble.set("width", rect.width), bubble.set("height", rect.height);
}

Rect map(const Matrix& matrix, const Rect& rect) {
  Hull hull;
  hull.add(matrix({rect.x, rect.y}));
  hull.add(matrix({rect.right(), rect.bottom()}));
  return hull.rect();
}

// Keeps the distance from the right and the lower edge that a stage of default size gives.
Point fromFarEdges(const TutorialVO& tutorial, Point at) {
  bool isLandscape = Context::isLandscape();
  if (!tutorial.stickToOppositeEdge[isLandscape ? 0 : 1]) return at;
  return AlignUtil::screenSize() - (LayoutManager::getDefaultLayoutSize(isLandscape) - at);
}

Rect rectOf(const Value& bubble) {
  Rect rect;
  take(bubble, rect);
  return rect;
}

}  // namespace

void TutorialsModel::registerOrigin(const std::string& name, const Node& view) {
  _origins[name] = view.weak_from_this();
}

std::shared_ptr<const Node> TutorialsModel::viewOf(const TutorialVO& tutorial) const {
  auto found = _origins.find(tutorial.bubbleOrigin);
  auto held = found == _origins.end() ? nullptr : std::get_if<std::weak_ptr<const Owner>>(&found->second);
  auto view = held ? held->lock() : nullptr;
  return view && !view->disposed() ? std::static_pointer_cast<const Node>(view) : nullptr;
}

Matrix TutorialsModel::originOf(const TutorialVO& tutorial) const {
  if (auto view = viewOf(tutorial)) return view->matrixTo(nullptr);
  Matrix origin;
  auto found = _origins.find(tutorial.bubbleOrigin);
  if (found == _origins.end()) return origin;
  if (auto area = std::get_if<Rect>(&found->second)) origin.tx = area->x, origin.ty = area->y;
  return origin;
}

void TutorialsModel::placeBubbles(TutorialVO& tutorial) const {
  for (Value* list : {&tutorial.bubbles, &tutorial.touchBubbles})
    for (Value& bubble : list->items()) {
      bubble = processBubble(bubble);
      if (bubble["node"]) pointAtNode(tutorial, bubble);
      if (tutorial.boardBubble) bubble = transformBoardBubble(bubble);
    }
  if (Context::isMobile()) offsetBubble(tutorial);
}

Value TutorialsModel::processBubble(const Value& bubble) {
  Value object = processEntry(bubble, {"x", "y", "width", "height"});
  if (bubble.isList()) object.set("type", "roundRect");
  return object;
}

const Node* TutorialsModel::nodeOf(const TutorialVO& tutorial, const Value& bubble) const {
  const std::string& name = bubble["node"].text();
  if (name.empty()) return nullptr;
  auto within = std::dynamic_pointer_cast<const Container>(viewOf(tutorial));
  return (within ? *within : Context::root()).find(name);
}

// A bubble that names a node lies round it, wherever the node stands.
void TutorialsModel::pointAtNode(const TutorialVO& tutorial, Value& bubble) const {
  const Node* node = nodeOf(tutorial, bubble);
  if (!node) {
    log(Level::warning, "lessons",
        tutorial.id + " points at " + bubble["node"].text() + ", which isn't there");
    bubble = {};
    return;
  }
  Rect box = node->bounds(node->stage());
  double margin = bubble["margin"].number(0);
  moveTo(bubble, {box.x - margin, box.y - margin, box.width + 2 * margin, box.height + 2 * margin});
}

bool TutorialsModel::isThere(const TutorialVO& tutorial) const {
  return std::ranges::all_of(tutorial.bubbles.items(), [&](const Value& entry) {
    Value bubble = processBubble(entry);
    return !bubble["node"] || isReady(nodeOf(tutorial, bubble));
  });
}

bool TutorialsModel::hasArrived(const TutorialVO& tutorial) const {
  return standsStill(viewOf(tutorial).get()) &&
         std::ranges::all_of(tutorial.bubbles.items(), [&](const Value& bubble) {
           return standsStill(nodeOf(tutorial, processBubble(bubble)));
         });
}

Value TutorialsModel::transformBoardBubble(const Value& bubble) {
  Rect cells = rectOf(bubble);
  if (bubble.isNone() || std::max({cells.x, cells.y, cells.width, cells.height}) > MOST_CELLS) return bubble;
  const GameModel& model = Context::gameModel();
  Point slot = Gem::GEM_SLOT_SIZE * model.boardScale;
  Value onStage = ObjectUtil::cloneObject(bubble);
  moveTo(onStage, {cells.x * slot.x + model.boardPos.x, cells.y * slot.y + model.boardPos.y,
                   cells.width * slot.x, cells.height * slot.y});
  return onStage;
}

// A map that both lists hold is moved with each of them: the data counts on it.
void TutorialsModel::offsetBubble(TutorialVO& tutorial) const {
  Matrix origin = originOf(tutorial);
  double scale = tutorial.bubblesScale;
  if (std::isnan(scale) || scale == 0) scale = 1;
  for (Value* list : {&tutorial.bubbles, &tutorial.touchBubbles})
    for (Value& bubble : list->items()) {
      if (!bubble.isMap() || bubble["node"]) continue;
      Rect rect = rectOf(bubble);
      Point corner = fromFarEdges(tutorial, {rect.x, rect.y}) * scale;
      rect = map(origin, {corner.x, corner.y, rect.width * scale, rect.height * scale});
      rect.x += tutorial.bubblesOffset.x, rect.y += tutorial.bubblesOffset.y;
      moveTo(bubble, rect);
    }
}

Rect TutorialsModel::getBubblesBoundingBox(const Value& bubbles) {
  Hull hull;
  for (const Value& bubble : bubbles.items()) {
    Rect rect = rectOf(bubble);
    if (rect.empty()) continue;
    hull.add({rect.x, rect.y});
    hull.add({rect.right(), rect.bottom()});
  }
  return hull.rect();
}

Value TutorialsModel::processArrow(const Value& arrow) { return processEntry(arrow, {"x", "y", "rotation"}); }

void TutorialsModel::offsetArrow(TutorialVO& tutorial) const {
  Value& arrow = tutorial.arrow;
  if (!arrow.isMap()) return;
  Point at = originOf(tutorial)(fromFarEdges(tutorial, {arrow["x"].number(0), arrow["y"].number(0)}));
  arrow.set("x", at.x), arrow.set("y", at.y);
}

// Outside the box, on the side that it names.
Value TutorialsModel::determineArrowByDirection(const Value& arrow, const Rect& box) {
  const std::string& direction = arrow["direction"].text();
  Point middle{box.x + box.width / 2, box.y + box.height / 2}, at, offsets;
  double rotation = 0;
  if (direction == "left")
    at = {box.x, middle.y}, rotation = -std::numbers::pi / 2;
  else if (direction == "right")
    at = {box.right(), middle.y}, rotation = std::numbers::pi / 2;
  else if (direction == "up" || direction == "top")
    at = {middle.x, box.y};
  else if (direction == "down" || direction == "bottom")
    at = {middle.x, box.bottom()}, rotation = std::numbers::pi;
  else
    return arrow;
  take(arrow["offsets"], offsets);
  return Value::map({{"direction", direction},
                     {"offsets", arrow["offsets"]},
                     {"swipe", arrow["swipe"]},
                     {"x", at.x + offsets.x},
                     {"y", at.y + offsets.y},
                     {"rotation", rotation}});
}

Value TutorialsModel::processPanel(const Value& panel) {
  return processEntry(panel, {"x", "y", "width", "height"});
}

}  // namespace game
