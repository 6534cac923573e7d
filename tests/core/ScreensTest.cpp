#include "core/managers/ScreensManager.h"
#include "tests/support/World.h"

using namespace core;
using namespace platform;

namespace {

class ScreensTest : public World {
 protected:
  // Says on its own when it is shown and hidden.
  struct Page : Screen {
    Page(std::string name, std::string& heard) : heard(heard) { this->name = std::move(name); }
    void show(const Value& initObj) override {
      Screen::show(initObj);
      heard += "+" + name + (this->initObj.isNone() ? "" : this->initObj.text()) + " ";
    }
    void hide() override { heard += "-" + name + " "; }
    std::string& heard;
  };
  struct Other : Screen {};

  std::string take() { return std::exchange(heard, {}); }
  std::string heard;
};

TEST_F(ScreensTest, LayersKeepTheirOrder) {
  LayersManager layers(root());
  auto on4 = make<Container>(), on3 = make<Container>(), inside = on3->add(make<Container>());
  layers.addChild(on4, LayersManager::TOP_LAYER);
  layers.addChild(on3, LayersManager::PANELS_LAYER);
  EXPECT_EQ(root().count(), 5);
  EXPECT_EQ(layers.getLayerIndex(*on3->parent()), 3);
  EXPECT_EQ(layers.getChildLayer(*inside), 3);
  EXPECT_TRUE(layers.contains(*inside, 3));
  EXPECT_EQ(layers.getChildIndex(*inside, 3), -1);
  layers.removeChild(*inside, 3);
  EXPECT_EQ(inside->parent(), on3.get()) << "isn't a child of the layer";
  layers.addChild(inside, 4);
  layers.sendBackwards(*on4, 4);
  layers.bringForwards(*inside, 4);
  EXPECT_EQ(layers.getChildIndex(*inside, 4), 1);
  layers.sendBackwards(*inside, 4);
  EXPECT_EQ(layers.getChildAt(0, 4), inside);
  layers.swapChildrenAt(0, 1, 4);
  EXPECT_EQ(layers.getChildAt(1, 4), inside);

  layers.defaultLayer(3);
  layers.addChild(inside);
  EXPECT_EQ(layers.numChildren(3), 2);
  EXPECT_EQ(layers.getLayer(-1), nullptr) << "a negative number means the default layer elsewhere";
  for (int i = 0; i < 2; ++i) {  // a number without a layer; then no layers at all
    int none = i == 0 ? 6 : 3;
    layers.addChild(on4, none);
    layers.shiftLayer(none, {1, 1});
    EXPECT_EQ(layers.numChildren(none), -1);
    EXPECT_EQ(layers.getChildIndex(*on4, none), -2);
    EXPECT_EQ(layers.getChildAt(0, none), nullptr);
    EXPECT_FALSE(layers.contains(*on4, none));
    layers.destroyLayers();
  }
  EXPECT_EQ(root().count(), 0);
  EXPECT_FALSE(on3->disposed());
}

TEST_F(ScreensTest, OneIsShownAtATime) {
  LayersManager layers(root());
  auto screens = make<ScreensManager>(layers, LayersManager::SCREENS_LAYER);
  screens->mode(ScreensManager::DISPLAY_LIST_MODE);
  for (const char* name : {"A", "B", "C"}) screens->registerScreen(name, make<Page>(name, heard));

  screens->push("A", "1", false, notGiven);
  screens->push("B", "2", false, notGiven);
  EXPECT_EQ(take(), "+A1 -A +B2 ") << "without a delay the old one goes first";
  screens->push("C", "3");
  EXPECT_EQ(take(), "+C3 ");
  frames(1);
  EXPECT_EQ(take(), "-B ") << "with one of 0, at the next tick";
  for (const char* left : {"B", "A", "A", "A"}) {
    screens->pop();
    frames(1);
    EXPECT_EQ(screens->currentScreenName(), left);
  }
  EXPECT_EQ(take(), "+B -C +A -B ") << "the last one stays";

  screens->push("B", {}, false, 2);
  EXPECT_EQ(layers.numChildren(1), 2);
  seconds(1);
  screens->push("A", {}, false, notGiven);
  EXPECT_EQ(take(), "+B -B -A +A ");
  seconds(2);
  EXPECT_EQ(take(), "") << "what waited to be hidden isn't hidden once it is shown again";
  EXPECT_EQ(layers.numChildren(1), 1);

  screens->push("none");
  EXPECT_EQ(screens->currentScreen(), nullptr);
  screens->pop();
  EXPECT_EQ(screens->currentScreenName(), "A");
}

TEST_F(ScreensTest, ScreensFadeAndClassesAreMadeAnew) {
  auto screens = make<ScreensManager>(root());
  auto page = root().add(make<Page>("A", heard));
  screens->registerScreen("A", page);
  EXPECT_FALSE(page->visible()) << "stays where it is, unseen";
  screens->push("A", {}, true, notGiven);
  EXPECT_TRUE(page->visible());
  EXPECT_EQ(page->alpha, 0);
  seconds(0.4);
  EXPECT_EQ(page->alpha, 1);
  screens->push("none", {}, true, notGiven);
  seconds(0.2);
  EXPECT_TRUE(page->visible());
  seconds(0.2);
  EXPECT_FALSE(page->visible());
  screens->push("A");
  EXPECT_EQ(page->alpha, 1);

  screens->registerScreenClass("other", ScreenClass::of<Other>());
  screens->push("other", {}, false, notGiven);
  Screen* first = screens->currentScreen();
  EXPECT_EQ(screens->currentScreenName(), "other");
  EXPECT_EQ(first->parent(), &root()) << "the mode has changed";
  screens->push("other");
  EXPECT_NE(screens->currentScreen(), first);
  EXPECT_TRUE(screens->hasScreen("other"));
}

TEST_F(ScreensTest, EventsAreFilledFromData) {
  ScreenEvent event;
  Fields::fill(event, Value::map({{"screenName", "mapScreen"}, {"foo", 1}}));
  EXPECT_EQ(event.screenName, "mapScreen");
  EXPECT_TRUE(std::isnan(event.delay)) << "not given isn't 0";
  Fields::fill(event, Value::map({{"delay", 0}, {"fading", 0}, {"vBoundsCode", 2.9}, {"initObj", "coins"}}));
  EXPECT_EQ(event.delay, 0);
  EXPECT_EQ(event.vBoundsCode, 2);
  EXPECT_EQ(event.initObj.text(), "coins");
}

}  // namespace
