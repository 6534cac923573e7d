#include "core/managers/PopUpManager.h"

#include "core/events/ScreenEvent.h"
#include "core/managers/CustomCursor.h"
#include "core/managers/SoundsManager.h"
#include "core/ui/Alert.h"
#include "core/ui/Button.h"
#include "tests/support/World.h"

using namespace core;
using namespace platform;

namespace {

struct Note : Panel {
  void createChildren() override {
    double size = initObj.number(200);
    add(make<Box>(size, size));
    Panel::createChildren();
  }
};
struct SmallNote : Note {};
struct Hasty : Panel {
  void createChildren() override {
    if (initObj.boolean()) Panel::createChildren();
    close();
    if (!initObj.boolean()) Panel::createChildren();
  }
};

class PopUpTest : public World {
 protected:
  PopUpTest() {
    AlignUtil::STAGE_WIDTH = 768, AlignUtil::STAGE_HEIGHT = 1024;
    layers = std::make_unique<LayersManager>(root());
    popUps = make<PopUpManager>(*layers);
    sounds = make<SoundsManager>();
    for (const char* id : {"open", "close", "own", "bye"}) sounds->loadSound(id, std::make_shared<Sound>());
    PopUpManager::SOUNDS_MANAGER = sounds.get();
    PopUpManager::PANEL_OPEN_SOUND = "open", PopUpManager::PANEL_CLOSE_SOUND = "close";
  }
  void TearDown() override {
    popUps = nullptr;
    layers = nullptr;
    sounds = nullptr;
    World::TearDown();
  }
  // What lies on the panels' layer, from below: panels by their names, the dimming as "-".
  std::string stack() {
    std::string names;
    for (auto& child : layers->getLayer(3)->children())
      names += dynamic_cast<Box*>(child.get()) ? "-" : child->name;
    return names;
  }
  std::shared_ptr<Panel> open(const char* name,
                              PanelOptions options = {.transition = {PopUpManager::PANEL_FADE}}) {
    auto panel = popUps->createPanel<Note>(std::move(options));
    panel->name = name;
    panel->on(PanelEvent::ON_OPEN_TRANSITION_COMPLETE, {root(), [this] { heard += "opened "; }});
    panel->on(PanelEvent::ON_CLOSE_TRANSITION_START, {root(), [this] { heard += "closing "; }});
    return panel;
  }
  // The events and sounds since the last time.
  std::string take() {
    std::string all = std::exchange(heard, {});
    for (const char* id : {"open", "close", "own", "bye"})
      if (sounds->isPlaying(id)) all += std::string(id) + " ";
    sounds->stopAllSounds();
    return all;
  }

  std::unique_ptr<LayersManager> layers;
  std::shared_ptr<PopUpManager> popUps;
  std::shared_ptr<SoundsManager> sounds;
  std::string heard;
};

TEST_F(PopUpTest, DimsUnderTheNewestPanel) {
  auto a = open("a"), b = open("b");
  EXPECT_EQ(stack(), "a-b");
  EXPECT_EQ(stage().hit({5, 5}), layers->getLayer(3)->child(1).get()) << "keeps touches off what lies below";
  seconds(0.4);
  b->close();
  EXPECT_EQ(stack(), "-ab") << "b is on its way out";
  EXPECT_EQ(popUps->panelsNo(), 1);
  b->close();
  EXPECT_EQ(popUps->lockingPanelsNo(), 1) << "closing twice counts once";
  seconds(0.4);
  EXPECT_EQ(stack(), "-a");
  popUps->addBackgroundScreenT(0, 100);
  EXPECT_EQ(stack(), "-a-");
  popUps->removeBackgroundScreenT();
  a->close();
  EXPECT_NE(stage().hit({5, 500}), layers->getLayer(3)->child(0).get()) << "what fades holds no touch";
  seconds(0.4);
  EXPECT_EQ(stack(), "") << "both kinds are gone with the last lock";
  popUps->removeBackgroundScreen();
  EXPECT_EQ(popUps->lockingPanelsNo(), 0);
}

TEST_F(PopUpTest, NeverDimsAPanelThatIsLeft) {
  auto a = open("a", {}), light = open("l", {.lockBackground = false}), b = open("b", {}), c = open("c", {});
  EXPECT_EQ(stack(), "alb-c");
  a->close();
  EXPECT_EQ(stack(), "lb-c");
  c->close();
  EXPECT_EQ(stack(), "l-b");
  a = open("a", {}), light = open("m", {.lockBackground = false}), c = open("c", {});
  c->close();
  EXPECT_EQ(stack(), "lb-am");
}

TEST_F(PopUpTest, ComesAndGoesByItsTransition) {
  Pose in{{{"y", -700}, {"alpha", 0}}}, out{{{"x", 900}}};
  struct Case {
    Transition transition;
    std::optional<PanelOptions::Sounds> sounds;
    std::string opens, closes;
    Point leaves;
  };
  for (const Case& c :
       {Case{{}, {}, "", "", {284, 412}},
        {{in}, {}, "opened open ", "closing close ", {284, -700}},
        {{in}, PanelOptions::Sounds{"own", ""}, "opened own ", "closing ", {284, -700}},
        {{in, out}, PanelOptions::Sounds{"own", "bye"}, "opened own ", "closing close ", {900, 412}},
        {{{}, out}, {}, "", "closing close ", {900, 412}}}) {
    auto panel = open("p", {.transition = c.transition, .sounds = c.sounds, .transitionDuration = 0.5});
    Point last{panel->x, panel->y};
    EXPECT_EQ(last, (c.transition.open.properties.empty() ? Point{284, 412} : Point{284, -700}))
        << "never seen elsewhere";
    seconds(0.6);
    EXPECT_EQ(panel->y, 412);
    EXPECT_EQ(take(), c.opens);
    panel->close();
    EXPECT_EQ(take(), c.closes);
    EXPECT_EQ(panel->disposed(), c.closes.empty());
    for (int i = 0; i < 40 && !panel->disposed(); ++i) frames(1);
    EXPECT_TRUE(panel->disposed());
    EXPECT_EQ((Point{panel->x, panel->y}), c.leaves);
  }
}

TEST_F(PopUpTest, HearsNoTouchWhileItComesAndGoes) {
  struct Offer : Note {
    void createChildren() override {
      auto skin = machine().renderer->texture(200, 200, Texture::Kind::colour, nullptr);
      add(Button::createButton(Region(skin), {*this, [this] { ++presses; }}));
      Panel::createChildren();
    }
    int presses = 0;
  };
  auto panel = popUps->createPanel<Offer>({.transition = {PopUpManager::PANEL_FADE}});
  for (int presses : {0, 1}) {
    seconds(0.1);
    press(centre(*panel));
    EXPECT_EQ(panel->presses, presses);
    seconds(0.6);
  }
  panel->close();
  seconds(0.1);
  press(centre(*panel));
  EXPECT_EQ(panel->presses, 1);
  seconds(1);
}

TEST_F(PopUpTest, SaysGoodbyeWhenItHasLeft) {
  auto panel = open("p");
  int goodbyes = 0;
  panel->close({*panel, [&] { ++goodbyes; }});
  panel->close();
  seconds(0.2);
  EXPECT_EQ(goodbyes, 0);
  seconds(0.2);
  EXPECT_EQ(goodbyes, 1);
  panel = open("p");
  panel->close();
  panel->close({root(), [&] { ++goodbyes; }});
  seconds(0.4);
  EXPECT_EQ(goodbyes, 2) << "a callback that is added while it leaves runs, too";
  open("p");
  popUps->removeAllPanelsByClass(PanelClass::of<Note>());
  EXPECT_EQ(stack(), "-") << "only the dark fades";
  EXPECT_EQ(goodbyes, 2);
}

TEST_F(PopUpTest, ClassesIncludeDerivedOnes) {
  auto small = popUps->createPanel<SmallNote>();
  EXPECT_EQ(popUps->getPanel<Note>(), small.get());
  EXPECT_EQ(popUps->createPanel(PanelClass()), nullptr);
  PopUpManager::ONLY_PANELS = {PanelClass::of<Note>()};
  EXPECT_EQ(popUps->createPanel<Note>(), nullptr);
  EXPECT_TRUE(popUps->createPanel<SmallNote>());
  popUps->closeAllPanels();
  EXPECT_EQ(popUps->panelsNo(), 0);
  EXPECT_TRUE(popUps->createPanel<Note>());
  popUps->removeAllPanelsByClass(PanelClass::of<SmallNote>());
  EXPECT_EQ(popUps->panelsNo(), 1);
  EXPECT_EQ(popUps->lockingPanelsNo(), 1);
}

TEST_F(PopUpTest, ClosedWhileItIsBuiltItBlocksNothing) {
  popUps->addBackgroundScreen();
  for (bool opened : {false, true}) {
    popUps->createPanel<Hasty>({.transition = {PopUpManager::PANEL_FADE}, .initObj = opened});
    EXPECT_EQ(popUps->panelsNo(), 0);
    EXPECT_EQ(popUps->lockingPanelsNo(), 1);
    seconds(0.4);
    EXPECT_EQ(stack(), "-");
  }
}

TEST_F(PopUpTest, StandsWhereItFits) {
  struct Case {
    PanelOptions options;
    double size;
    Rect expected;
  };
  for (const Case& c : {Case{{}, 200, {284, 412, 200, 200}},
                        {{.offsets = Point{10, -20}}, 200, {294, 392, 200, 200}},
                        {{}, 1536, {0, 128, 768, 768}},
                        {{.fitToScreen = true}, 200, {10, 138, 748, 748}},
                        {{.fitToScreen = true, .fitMargins = Point{-16, 0}}, 200, {-16, 112, 800, 800}},
                        {{.offsets = Point{10, 0}, .centerOnScreen = false}, 200, {10, 0, 200, 200}}}) {
    PanelOptions options = c.options;
    options.initObj = c.size;
    auto panel = popUps->createPanel<Note>(options);
    EXPECT_EQ(panel->bounds(&root()), c.expected);
  }
  auto panel = open("p");
  popUps->addBackgroundScreenT(0, 100);
  AlignUtil::STAGE_WIDTH = 1024, AlignUtil::STAGE_HEIGHT = 768;
  root().send(ScreenEvent::RESIZE);
  EXPECT_EQ(panel->x, 412) << "also on its way";
  EXPECT_EQ(stage().hit({1000, 5})->width(), 1024);
  EXPECT_EQ(stage().hit({1000, 500})->bounds(&root()), (Rect{0, 100, 1024, 668}));
  panel->close();
  frames(1);
  EXPECT_EQ(panel->x, 412);
}

TEST_F(PopUpTest, AThousandPanelsLeaveNothingBehind) {
  PopUpManager::SOUNDS_MANAGER = nullptr;  // these have no end
  auto panel = open("p");
  popUps->assignToolTip("tip", *panel);
  panel->close();
  seconds(0.4);
  panel = nullptr;
  int living = Owner::living();
  for (int i = 0; i < 1000; ++i) {
    auto panel = open("p");
    popUps->assignToolTip("tip", *panel);
    frames(i % 3);
    panel->close({*panel, [panel = panel.get()] { panel->initObj = 1; }});
  }
  seconds(0.4);
  EXPECT_EQ(Owner::living(), living);
}

TEST_F(PopUpTest, AlertsLayOutWhatTheyAreGiven) {
  struct Message : Alert {
    using Alert::contentRect, Alert::iconImage, Alert::txtBody, Alert::buttonsContainer;
    void createChildren() override {
      auto picture = [](int width, int height) {
        return Region(machine().renderer->texture(width, height, Texture::Kind::colour, nullptr));
      };
      if (initObj.boolean()) {
        supportTexture = picture(400, 300);
        title = "no style, no title";
        message = "Hello",
        messageStyle = TextStyle(Value::map({{"x", 20}, {"y", 50}, {"width", 360}, {"height", 100}}));
        for (int i = 0; i < 3; ++i) buttons.push_back(Button::createButton(picture(50, 40)));
        buttonsGap = 10, buttonsOffset = {0, -20};
        closeButton = Button::createButton(picture(30, 30));
      }
      icon = picture(10, 10);
      Alert::createChildren();
    }
  };
  auto bare = popUps->createPanel<Message>();
  EXPECT_EQ(bare->contentRect(), (Rect{0, 0, 10, 10}));
  auto alert = popUps->createPanel<Message>({.initObj = true});
  EXPECT_EQ(alert->txtBody->text(), "Hello");
  EXPECT_EQ(alert->buttonsContainer->boundsInParent(), (Rect{115, 240, 170, 40}));
  EXPECT_EQ(alert->contentRect(), (Rect{0, 0, 400, 280}));
}

TEST_F(PopUpTest, ToolTipsFollowThePointer) {
  ToolTip::DEFAULT_PARENT = layers->getLayer(4);
  ToolTip::DEFAULT_SCALE9_TEXTURE = {Region(renderer.texture(30, 30, Texture::Kind::colour, nullptr)),
                                     {10, 10, 10, 10}};
  auto target = layers->getLayer(1)->add(make<Box>(768, 200));
  int made = 0;
  popUps->assignToolTip({root(), [&] { return "tip " + std::to_string(++made); }}, *target);
  Node& tip = *popUps->getToolTip(*target);
  hover({100, 100});
  seconds(0.6);
  EXPECT_EQ(tip.alpha, 0);
  seconds(0.4);
  EXPECT_EQ(tip.alpha, 1);
  EXPECT_EQ(made, 1) << "made when it is shown";
  hover({500, 500}), frames(5), hover({100, 100});
  seconds(1);
  EXPECT_EQ(tip.alpha, 1) << "the pointer slipped off for a moment";
  hover({120, 100});
  EXPECT_EQ((Point{tip.x, tip.y}), (Point{130, 110}));
  EXPECT_EQ(tip.width(), 5 * 7 + 20);
  hover({760, 100});
  EXPECT_EQ(tip.x, 768 - tip.width()) << "stays on the stage";
  target->y = 1024 - 200;
  hover({100, 1000});
  EXPECT_EQ(tip.y + tip.height(), 990) << "at the lower edge above the pointer, not on it";
  target->y = 0;
  begin({760, 100});
  seconds(0.3);
  EXPECT_FALSE(tip.parent());
  end({760, 100});

  popUps->assignToolTip("another text", *target,
                        {.align = "alignLeft-alignBottom", .offset = Point{0, 10}, .delay = 0});
  EXPECT_EQ(popUps->getToolTip(*target).get(), &tip);
  hover({300, 100});
  EXPECT_EQ((Point{tip.x + tip.width(), tip.y}), (Point{300, 110}));
  target->y = 150;
  seconds(0.3);
  EXPECT_FALSE(tip.parent()) << "the target has moved away from the pointer";
  target->y = 0;
  hover({301, 100});
  target->removeFromParent();
  seconds(0.3);
  EXPECT_FALSE(tip.parent()) << "goes with its target";
  for (int i = 0; i < 2; ++i) popUps->clearToolTip(*target);
  EXPECT_TRUE(tip.disposed());
  layers->getLayer(1)->add(target);
  popUps->assignToolTip("last", *target);
  hover({301, 100});
  EXPECT_EQ(layers->numChildren(4), 1);
  target->dispose();
  frames(1);
  EXPECT_EQ(layers->numChildren(4), 0);
  ToolTip::DEFAULT_SCALE9_TEXTURE = {};
}

TEST_F(PopUpTest, CursorsFollowThePointer) {
  CustomCursor::CURSORS_LAYER = layers->getLayer(4);
  auto board = layers->getLayer(1)->add(make<Box>(300, 300));
  auto cursor = make<Box>(50, 50);
  board->x = 100;
  CustomCursor::setCustomCursor(*board, cursor, {-80, -40});
  hover({200, 100});
  EXPECT_EQ((Point{cursor->x, cursor->y}), (Point{120, 60}));
  EXPECT_EQ(stage().hit({125, 65}), board.get());
  hover({600, 600});
  EXPECT_FALSE(cursor->parent());
  CustomCursor::hideCursorTemporarely(*board);
  hover({200, 100});
  EXPECT_FALSE(cursor->parent());
  CustomCursor::showCursorTemporarely(*board, {100, 100});
  EXPECT_EQ((Point{cursor->x, cursor->y}), (Point{120, 60}));
  board->dispose();
  frames(1);
  EXPECT_FALSE(cursor->parent()) << "goes with its target";
}

}  // namespace
