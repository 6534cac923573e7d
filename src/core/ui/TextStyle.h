#pragma once

#include <optional>
#include <string>

#include "platform/base/Fields.h"
#include "platform/display/TextField.h"

namespace core {

// What lies behind the letters. A strength of 0 means none. It has no effect on bitmap fonts.
struct TextFilters {
  uint32_t glowColor = 0xffffff, shadowColor = 0;
  double glowAlpha = 1, glowBlur = 3, glowStrength = 0;
  double shadowAlpha = 1, shadowBlur = 3, shadowStrength = 0, shadowDistance = 2;
  int shadowAngle = 45;                    // degrees
  int glowQuality = 1, shadowQuality = 1;  // carried along, without an effect
};

// How a text looks and where it stands. The layout data holds one for nearly every text of the game.
class TextStyle : public TextFilters {
 public:
  std::string font = "Times New Roman";
  double size = 12, alpha = 1;
  uint32_t color = 0;
  bool bold = false, italic = false, underline = false, kerning = false;
  std::string hAlign = "center", vAlign = "center";  // empty: the field keeps its own
  double letterSpacing = 0, leading = 0;             // carried along, without an effect
  int x = 0, y = 0, width = 0, height = 0;           // the box, in the parent's units
  std::optional<platform::Point> offsets;            // added to x and y
  bool autoScale = true;                             // the text shrinks to fit its box
  bool border = false;
  bool swapFilters = false;  // the shadow comes before the glow

  // Each fills the fields that it names: first the base, then the object over it.
  explicit TextStyle(const platform::Value& obj = {}, const platform::Value& baseObj = {});
  static TextStyle createStyle(std::string font, double size, uint32_t color, const TextFilters& filters = {},
                               std::string align = "center", bool bold = false,
                               const platform::Rect& bounds = {}, std::optional<platform::Point> offsets = {},
                               double alpha = 1, double letterSpacing = 0, double leading = 0);
  // All but the order of the filters; without offsets these are 0.
  platform::Value toObject() const;
  void fields(platform::Fields& f);

  static void applyStyle(platform::TextField& field, const TextStyle& style);
};

}  // namespace core
