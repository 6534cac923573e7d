#include "core/ui/TextStyle.h"

#include <algorithm>

#include "platform/Machine.h"

using namespace platform;

namespace core {

TextStyle::TextStyle(const Value& obj, const Value& baseObj) {
  Fields::fill(*this, baseObj);
  Fields::fill(*this, obj);
}

TextStyle TextStyle::createStyle(std::string font, double size, uint32_t color, const TextFilters& filters,
                                 std::string align, bool bold, const Rect& bounds,
                                 std::optional<Point> offsets, double alpha, double letterSpacing,
                                 double leading) {
  TextStyle style(give(bounds));
  static_cast<TextFilters&>(style) = filters;
  style.font = std::move(font), style.size = size, style.color = color;
  style.hAlign = std::move(align), style.bold = bold, style.alpha = alpha;
  style.letterSpacing = letterSpacing, style.leading = leading;
  style.offsets = offsets;
  return style;
}

void TextStyle::fields(Fields& f) {
  f("font", font), f("size", size), f("color", color), f("alpha", alpha);
  f("bold", bold), f("italic", italic), f("underline", underline);
  f("hAlign", hAlign), f("vAlign", vAlign), f("kerning", kerning), f("letterSpacing", letterSpacing),
      f("leading", leading);
  f("autoScale", autoScale), f("border", border);
  f("x", x), f("y", y), f("width", width), f("height", height), f("offsets", offsets);
  f("glowColor", glowColor), f("glowAlpha", glowAlpha), f("glowBlur", glowBlur),
      f("glowStrength", glowStrength);
  f("glowQuality", glowQuality), f("swapFilters", swapFilters);
  f("shadowAngle", shadowAngle), f("shadowDistance", shadowDistance), f("shadowColor", shadowColor),
      f("shadowAlpha", shadowAlpha);
  f("shadowBlur", shadowBlur), f("shadowStrength", shadowStrength), f("shadowQuality", shadowQuality);
}

Value TextStyle::toObject() const {
  Value object = Fields::write(*this);
  object.erase("swapFilters");
  object.set("offsets", give(offsets.value_or(Point())));
  return object;
}

void TextStyle::applyStyle(TextField& field, const TextStyle& style) {
  TextFormat format = field.format();
  format.font = style.font, format.size = style.size, format.colour = style.color;
  format.bold = style.bold, format.italic = style.italic, format.underline = style.underline,
  format.kerning = style.kerning;
  if (!style.hAlign.empty())
    format.hAlign = style.hAlign == "left"    ? Align::left
                    : style.hAlign == "right" ? Align::right
                                              : Align::centre;
  if (!style.vAlign.empty())
    format.vAlign = style.vAlign == "top"      ? VAlign::top
                    : style.vAlign == "bottom" ? VAlign::bottom
                                               : VAlign::centre;

  bool glows = style.glowStrength != 0, throwsShadow = style.shadowStrength != 0;
  if ((glows || throwsShadow) && !machine().fonts.hasBitmapFont(style.font)) {
    format.effects.clear();
    if (glows)
      format.effects.push_back({style.glowColor, style.glowAlpha, style.glowBlur, style.glowStrength});
    if (throwsShadow)
      format.effects.push_back({style.shadowColor, style.shadowAlpha, style.shadowBlur, style.shadowStrength,
                                style.shadowDistance, double(style.shadowAngle)});
    if (style.swapFilters) std::ranges::reverse(format.effects);
  }
  field.format(std::move(format));
  field.alpha = style.alpha;
  field.shrink(style.autoScale);
  field.border = style.border;

  Point offset = style.offsets.value_or(Point());
  field.x = style.x + offset.x, field.y = style.y + offset.y;
  field.width(style.width), field.height(style.height);
}

}  // namespace core
