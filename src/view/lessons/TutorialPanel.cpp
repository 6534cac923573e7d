#include "view/lessons/TutorialPanel.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "core/managers/AnimationsManager.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "core/managers/PopUpManager.h"
#include "core/utils/AlignUtil.h"
#include "core/utils/DisplayUtil.h"
#include "core/utils/ObjectUtil.h"
#include "events/Openings.h"
#include "events/TutorialEvent.h"
#include "model/GameModel.h"
#include "model/TutorialsModel.h"
#include "platform/Machine.h"
#include "platform/display/Box.h"
#include "platform/display/Canvas.h"
#include "util/TallStage.h"
#include "util/WideStage.h"
#include "view/game/elements/Gem.h"
#include "view/game/systems/BoardUtils.h"
#include "view/lessons/TutorialScreen.h"
#include "view/parts/Parts.h"

using namespace platform;
using core::AlignUtil;
using core::LayoutManager;

namespace game {
namespace {

constexpr const char* ATLAS = "firstGame";
constexpr double PIXELS_PER_UNIT = 1;  // the bubbles' edges may be soft

Point placeOf(const Value& arrow) { return {arrow["x"].number(0), arrow["y"].number(0)}; }
Point offsetsOf(const Value& place, Point otherwise = {}) {
  return core::DisplayUtil::toPoint(place["offsets"]).value_or(otherwise);
}

}  // namespace

// A lesson covers the stage and brings its own dark, whatever the panel's options say.
void TutorialPanel::init() {
  transition = {core::PopUpManager::PANEL_FADE};
  offsets.reset();
  centerOnScreen = lockBackground = false;
  Panel::init();
}

void TutorialPanel::createChildren() {
  _tutorial = argsOf<TutorialVO>(initObj);
  build();
}

void TutorialPanel::build() {
  constexpr double pause = 0.05;
  constexpr int mostWaits = 50;
  if (!Context::tutorialsModel().hasArrived(_tutorial) && ++_waits <= mostWaits) {
    machine().tweens.after(pause, {*this, [this] { build(); }});
    return;
  }
  addScreen();
  processArrow();
  if (!_tutorial.text.empty()) addText();
  if (_tutorial.animation.isMap()) addAnimation();
  if (_tutorial.arrow.isMap()) addArrow();
  if (_tutorial.skipButton) addSkipButton();
  Panel::createChildren();
}

void TutorialPanel::addScreen() {
  _screen = add(make<TutorialScreen>(Region()));
  Context::tutorialsModel().placeBubbles(_tutorial);
  if (_tutorial.type != TutorialVO::SIMPLE_CLICK_TUTORIAL) take(_tutorial.touchBubbles, _screen->bubbles);
  std::erase_if(_screen->bubbles, [](const auto& bubble) { return bubble.rect().empty(); });
  // A lesson without a place to press ends with any touch.
  _closesByTouch = _tutorial.type == TutorialVO::MUTANT_CLICK_TUTORIAL || _screen->bubbles.empty();
  if (_closesByTouch) on<&TutorialPanel::onTouch>(TouchEvent::TOUCH, *this);
  darken();
  Context::assetsManager().on<&TutorialPanel::darken>(AssetStore::TEXTURES_RESTORED, *this);
}

// The dark and its holes are drawn into one picture.
void TutorialPanel::darken() const {
  Point stage = AlignUtil::screenSize();
  Canvas canvas(stage.x, stage.y, PIXELS_PER_UNIT);
  auto dark = make<Box>(stage.x, stage.y, 0);
  dark->alpha = _tutorial.invisibleBubble ? 0 : LayoutManager::ask("TutorialPanel.overlay.alpha").number(0.6);
  canvas.draw(*dark);
  auto holes = make<Shape>();
  holes->fill(0xffffff);
  std::vector<TutorialScreen::Bubble> bubbles;
  take(_tutorial.bubbles, bubbles);
  for (const auto& bubble : bubbles)
    if (bubble.type == "ellipse")
      holes->ellipse(bubble.rect());
    else
      holes->rectangle(bubble.rect(), bubble.type == "roundRect" ? bubble.rectRadius : 0);
  canvas.draw(*holes, {}, Blend::erase);
  _screen->region(canvas.region());
}

void TutorialPanel::addText() {
  Value place = core::ObjectUtil::cloneObject(TutorialsModel::processPanel(_tutorial.panel));
  if (!place.isMap()) place = Value::map();
  core::ObjectUtil::fromObject(place, LayoutManager::ask("TutorialPanel.support"), false, false);

  auto box = add(make<Container>());
  box->name = "tutorialBox";
  Parts parts(*box, "TutorialPanel");
  auto support = parts.frame("support", "panels/tutorialBox");
  support->x = support->y = 0;
  support->width(place["width"].number(0));
  double edge = LayoutManager::ask("TutorialPanel.txtTutorial.paddingRight").number(0);
  const Value& params = _tutorial.textParams;
  auto text = parts.text("txtTutorial", Context::langManager().getLang(_tutorial.text, params.items()));
  double top = text->y;
  text->fit(TextField::Fit::down);
  text->shrink(false);
  double owl = 0;
  Rect beside = place["x"] ? Rect() : roomBesideBoard();
  if (!beside.empty()) {  // it is narrow: the owl stands above the words
    owl = LayoutManager::askRectangle("TutorialPanel.character").value_or(Rect()).bottom();
    support->width(beside.width);
    text->x = edge;
  }
  text->width(support->width() - text->x - edge);
  support->height(std::max(owl + text->height() + 2 * top, place["height"].number(0)));
  text->y = owl > 0 ? owl : (support->height() - text->height()) / 2;
  if (!beside.empty()) place.set("x", beside.x), place.set("y", (beside.height - support->height()) / 2);
  addCharacter(*box);
  if (_closesByTouch) addCloseHint(*support, *box);
  placeText(*box, place);
}

void TutorialPanel::addCharacter(Container& box) const {
  Rect place = LayoutManager::askRectangle("TutorialPanel.character").value_or(Rect());
  if (!_tutorial.icon.empty()) {
    auto icon = box.add(make<Image>(Context::assetsManager().getTexture(_tutorial.icon)));
    return AlignUtil::fit(place, *icon);
  }
  auto character = Context::animationsManager().createArmature("tutorialAnim", ATLAS);
  if (!character) return;
  animate(*character);
  AlignUtil::fit(place, *box.add(character->display()));
}

void TutorialPanel::animate(Armature& character) const {
  character.play("idle", 1);
  machine().clock.after(CHARACTER_ANIMATION_DELAY, {character, [this, &character] { animate(character); }});
}

void TutorialPanel::addCloseHint(const Node& support, Container& box) {
  auto hint =
      box.add(make<MovieClip>(Context::assetsManager().getTextures("closeHint"), DEFAULT_CLOSE_ICON_FPS));
  hint->touchable = false;
  hint->play();
  Point offset = LayoutManager::askPoint("TutorialPanel.closeTutorial.offset").value_or(Point());
  AlignUtil::centerMiddle(Rect{support.x + support.width(), support.y + support.height(), 0, 0}, *hint,
                          offset);
}

// The text stands beside the bubbles, and beside the arrow that points at them.
void TutorialPanel::placeText(Container& box, const Value& place) const {
  constexpr double arrowRoom = 110;
  Rect bubbles = TutorialsModel::getBubblesBoundingBox(_tutorial.bubbles);
  bool isPlaced = place["x"] && place["y"];
  if (!isPlaced && _tutorial.boardBubble && placeByBoard(box, bubbles)) return;
  if (const Value& arrow = _tutorial.arrow; arrow.isMap() && !bubbles.empty()) {
    double angle = arrow["rotation"].number(0);
    Hull hull;
    hull.add({bubbles.x, bubbles.y});
    hull.add({bubbles.right(), bubbles.bottom()});
    hull.add(placeOf(arrow) + Point{std::sin(angle), -std::cos(angle)} * arrowRoom);
    bubbles = hull.rect();
  }
  if (isPlaced)
    LayoutManager::position(box, place);
  else if (!bubbles.empty())
    AlignUtil::placeAround(bubbles, box, offsetsOf(place, DEFAULT_PANEL_OFFSETS));
  else
    AlignUtil::centerMiddle(AlignUtil::stageRect(), box, offsetsOf(place));
}

Rect TutorialPanel::boardBox() {
  Value slots = Value::list();
  for (const Rect& slot : BoardUtils::instance->getBoardBubble())
    slots.push(TutorialsModel::transformBoardBubble(give(slot)));
  return TutorialsModel::getBubblesBoundingBox(slots);
}

// On a wide stage, left of the board; empty where the words wouldn't fit.
Rect TutorialPanel::roomBesideBoard() {
  constexpr double least = 260, most = 360, gap = 20;
  if (!WideStage::is() || !BoardUtils::instance) return {};
  double room = boardBox().x - 2 * gap, width = std::min(room, most);
  if (width < least) return {};
  return {gap + room - width, 0, width, double(AlignUtil::STAGE_HEIGHT)};
}

// Outside the board if there is room; on it the rows next to the lesson's pieces stay free.
bool TutorialPanel::placeByBoard(Container& box, const Rect& pieces) const {
  if (!BoardUtils::instance || pieces.empty()) return false;
  Rect board = boardBox();
  double slot = Gem::GEM_SLOT_SIZE.y * Context::gameModel().boardScale, gap = DEFAULT_PANEL_OFFSETS.y;
  double top =
      LayoutManager::ask("GameScreen.boardSpace.y").number(0) + TallStage::margin();  // below the bars
  double height = box.height(), last = AlignUtil::STAGE_HEIGHT - TallStage::margin() - gap - height;
  double middle = pieces.y + pieces.height / 2 - height / 2;
  auto isNearer = [middle](double a, double b) { return std::fabs(a - middle) < std::fabs(b - middle); };
  for (double free : {0.0, slot}) {
    const Rect& kept = free == 0 ? board : pieces;
    std::array places{kept.y - free - gap - height, kept.bottom() + free + gap};
    std::ranges::sort(places, isNearer);
    for (double y : places) {
      if (y < top || y > last) continue;
      AlignUtil::center(AlignUtil::stageRect(), box);
      box.y = std::round(y);
      return true;
    }
  }
  return false;
}

void TutorialPanel::addAnimation() {
  const Value& animation = _tutorial.animation;
  std::string name = animation["texture"].text();
  std::shared_ptr<Node> view;
  if (auto armature = Context::animationsManager().createArmature(name + "Anim", ATLAS)) {
    armature->play(name, 0);
    view = armature->display();
  } else {
    auto clip = make<MovieClip>(Context::assetsManager().getTextures(name),
                                animation["fps"].number(DEFAULT_ANIMATIONS_FPS));
    AlignUtil::pivotCenter(*clip);
    clip->play();
    view = clip;
  }
  add(view);
  view->touchable = false;
  view->rotation = animation["rotation"].number(0) * std::numbers::pi / 180;
  double scale = Context::gameModel().boardScale;
  if (Context::isMobile()) AlignUtil::scale(*view, scale);
  Rect bubbles = TutorialsModel::getBubblesBoundingBox(_tutorial.bubbles);
  if (auto offsets = core::DisplayUtil::toPoint(animation["offsets"]); offsets && !bubbles.empty())
    AlignUtil::centerMiddle(bubbles, *view, *offsets * scale);
  else
    view->x = animation["x"].number(0) * scale, view->y = animation["y"].number(0) * scale;
}

void TutorialPanel::processArrow() {
  _tutorial.arrow = TutorialsModel::processArrow(_tutorial.arrow);
  Value& arrow = _tutorial.arrow;
  Rect target = TutorialsModel::getBubblesBoundingBox(_tutorial.touchBubbles);
  if (!arrow.isMap()) return;
  if (Context::isMobile()) Context::tutorialsModel().offsetArrow(_tutorial);
  if (!target.empty()) arrow = TutorialsModel::determineArrowByDirection(arrow, target);
}

void TutorialPanel::addArrow() {
  const Value& arrow = _tutorial.arrow;
  if (arrow["swipe"].boolean()) {
    Rect pieces = TutorialsModel::getBubblesBoundingBox(_tutorial.touchBubbles);
    Point middle{pieces.x + pieces.width / 2, pieces.y + pieces.height / 2};
    Point half = (placeOf(arrow) - middle) * 0.5;
    return addSwipe(middle + half, middle - half);
  }
  add(core::DisplayUtil::showArrow(Context::assetsManager().getTexture("panels/tutorialArrow"),
                                   placeOf(arrow), arrow["rotation"].number(0)));
}

// A finger that shows the swipe, over and over.
void TutorialPanel::addSwipe(Point from, Point to) {
  constexpr Point tip{36, 16};
  constexpr double fading = 0.25, way = 0.8, pause = 0.3;
  auto hand = add(make<Image>(Context::assetsManager().getTexture("panels/swipeHand")));
  hand->name = "swipeHand";
  hand->touchable = false;
  hand->pivotX = tip.x, hand->pivotY = tip.y;
  auto begin = [hand = hand.get(), from] { hand->x = from.x, hand->y = from.y, hand->alpha = 0; };
  begin();
  auto swipe = std::make_shared<Sequence>(machine().tweens, *hand,
                                          SequenceOptions{.repeat = -1, .repeatDelay = pause});
  swipe->call({*hand, begin});
  swipe->then(*hand, fading, {{&hand->alpha, 1}});
  swipe->then(*hand, way, {{&hand->x, to.x}, {&hand->y, to.y}}, ease::quadInOut);
  swipe->then(*hand, fading, {{&hand->alpha, 0}});
  swipe->play();
}

// In the lower right corner. Where it would cover what is to be pressed: at the left, but not on the words.
void TutorialPanel::addSkipButton() {
  auto button = Parts(*this, "TutorialPanel")
                    .button("skipButton", "panels/skipButton", {*this, [this] { askToClose(); }},
                            "button_skipTutorial");
  Point offset = LayoutManager::askPoint("TutorialPanel.skipButton.buttonOffset").value_or(Point());
  Rect room = AlignUtil::stageRect();
  room.height -= TallStage::margin();
  for (const char* name : {"fbButton", "fbEarnButton"})  // the map's, in that corner
    if (const Node* signIn = Context::root().find(name); signIn && signIn->visible()) room.height = signIn->y;
  AlignUtil::rightBottom(room, *button, offset);
  Rect place = button->boundsInParent(), bubbles = TutorialsModel::getBubblesBoundingBox(_tutorial.bubbles);
  if (bubbles.right() <= place.x || bubbles.bottom() <= place.y) return;
  AlignUtil::leftBottom(room, *button, {-offset.x, offset.y});
  const Node* box = find("tutorialBox");
  Rect words = box ? box->boundsInParent() : Rect();
  if (words.x < button->x + place.width && words.bottom() > button->y)
    button->y = words.y - place.height - DEFAULT_PANEL_OFFSETS.y;
}

void TutorialPanel::onTouch(const TouchEvent& event) {
  if (event.on(*this, Phase::began)) askToClose();
}

// By the lesson's id: while this panel fades, the next lesson may have begun.
void TutorialPanel::askToClose() const {
  Context::dispatcher()->send(TutorialEvent::CLOSE_TUTORIAL, {.tutorialId = _tutorial.id});
}

void TutorialPanel::positionBubble(TutorialVO& tutorial, int x, int y) {
  for (Value* list : {&tutorial.bubbles, &tutorial.touchBubbles})
    for (Value& bubble : list->items())
      if (bubble.isMap()) bubble.set("x", x), bubble.set("y", y);
}

bool TutorialPanel::isInBubble(Point stagePoint) const { return _screen && _screen->isInBubble(stagePoint); }

void TutorialPanel::close(Call<> onClose) {
  touchable = false;
  Panel::close(std::move(onClose));
}

}  // namespace game
