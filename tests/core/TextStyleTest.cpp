#include "core/ui/TextStyle.h"

#include "core/utils/DisplayUtil.h"
#include "tests/support/World.h"

using namespace core;
using namespace platform;

namespace {

class TextStyleTest : public World {};

TEST_F(TextStyleTest, IsBuiltFromData) {
  auto base = Value::map({{"font", "A"}, {"size", 14}, {"grid", "none of its fields"}});
  TextStyle style(Value::map({{"size", 20},
                              {"x", 10.9},
                              {"y", 10},
                              {"width", 200},
                              {"height", 40},
                              {"color", 0xffaa00},
                              {"hAlign", "left"}}),
                  base);
  style.offsets = {5, -3};
  style.swapFilters = true;
  EXPECT_EQ(style.font, "A");
  EXPECT_EQ(style.size, 20);

  auto field = DisplayUtil::createTextFieldFromStyle(style);
  EXPECT_EQ(Point(field->x, field->y), Point(15, 7));
  EXPECT_EQ(Point(field->width(), field->height()), Point(200, 40));
  EXPECT_EQ(field->format().colour, 0xffaa00u);
  EXPECT_FALSE(field->touchable);
  style.hAlign = "";
  TextStyle::applyStyle(*field, style);
  EXPECT_EQ(field->format().hAlign, Align::left) << "an empty one changes nothing";

  TextStyle made = TextStyle::createStyle("A", 9, 0, style, "left", true, {1.9, 2, 30, 40});
  EXPECT_EQ(Rect(made.x, made.y, made.width, made.height), (Rect{1, 2, 30, 40}));
  EXPECT_FALSE(made.swapFilters);

  TextStyle copy(style.toObject());
  EXPECT_EQ(copy.toObject(), style.toObject());
  EXPECT_FALSE(copy.swapFilters);
  EXPECT_EQ(TextStyle(TextStyle().toObject()).offsets, Point());
}

TEST_F(TextStyleTest, PutsGlowAndShadowOnOutlineFonts) {
  auto outline = std::make_shared<Font>(*plainFont("outline"));
  outline->spread = 6;
  machine().fonts.add(outline);
  machine().fonts.add(plainFont("bitmap"));
  auto effects = [](const char* font, bool swap) {
    TextStyle style;
    style.font = font, style.glowStrength = 10, style.shadowStrength = 1, style.shadowDistance = 4,
    style.swapFilters = swap;
    auto field = DisplayUtil::createTextFieldFromStyle(style);
    std::string found;
    for (const TextEffect& effect : field->format().effects)
      found += effect.distance > 0 ? "shadow " : "glow ";
    return found;
  };
  EXPECT_EQ(effects("outline", false), "glow shadow ");
  EXPECT_EQ(effects("outline", true), "shadow glow ");
  EXPECT_EQ(effects("bitmap", false), "");
}

}  // namespace
