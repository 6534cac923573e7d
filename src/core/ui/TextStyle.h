#pragma once

#include <optional>
#include <string>

#include "platform/base/Fields.h"
#include "platform/display/TextField.h"

namespace core {

// How a text looks and where it stands. The layout data holds one for nearly every text of the game.
class TextStyle {
 public:
  std::string font = "Times New Roman";
  double size = 12;
  uint32_t color = 0;
  double alpha = 1;
  bool bold = false, italic = false, underline = false;
  std::string hAlign = "center", vAlign = "center";  // empty: the field keeps its own
  bool kerning = false;
  double letterSpacing = 0, leading = 0;  // carried along, without an effect
  bool autoScale = true;                  // the text shrinks to fit its box
  bool border = false;
  int x = 0, y = 0, width = 0, height = 0;  // the box, in the parent's units
  std::optional<platform::Point> offsets;   // added to x and y

  // A strength of 0 means none. Glow and shadow have no effect on bitmap fonts.
  uint32_t glowColor = 0xffffff;
  double glowAlpha = 1, glowBlur = 3, glowStrength = 0;
  int glowQuality = 1;
  bool swapFilters = false;  // the shadow comes before the glow
  int shadowAngle = 45;      // degrees
  double shadowDistance = 2;
  uint32_t shadowColor = 0;
  double shadowAlpha = 1, shadowBlur = 3, shadowStrength = 0;
  int shadowQuality = 1;

  // Each fills the fields that it names: first the base, then the object over it.
  explicit TextStyle(const platform::Value& obj = {}, const platform::Value& baseObj = {});
  // All but the order of the filters; without offsets these are 0.
  platform::Value toObject() const;
  void fields(platform::Fields& f);

  static void applyStyle(platform::TextField& field, const TextStyle& style);
};

}  // namespace core
