#include "platform/display/TextField.h"

#include <cmath>
#include <numbers>

#include "platform/Machine.h"
#include "platform/base/Utf8.h"
#include "platform/display/Image.h"

namespace platform {
namespace {

constexpr double smallestSize = 6;
constexpr double boldness = 0.028;  // of the size, to each side
constexpr double slant = 0.2;

// Joiners, accents that stand alone and the like, which players' names may hold. Fonts have each accented
// letter as one sign.
bool leavesNoMark(uint32_t sign) {
  return sign < ' ' || (sign >= 0x300 && sign < 0x370) || (sign >= 0x200B && sign <= 0x200F) ||
         (sign >= 0x2060 && sign <= 0x2064) || (sign >= 0xFE00 && sign <= 0xFE0F) || sign == 0xFEFF;
}

}  // namespace

TextField::TextField(double width, double height, std::string text, TextFormat format)
    : _text(std::move(text)), _format(std::move(format)), _width(width), _height(height) {}

void TextField::text(std::string utf8) {
  if (utf8 == _text) return;
  _text = std::move(utf8);
  _laid = false;
}

void TextField::format(TextFormat format) {
  if (format == _format) return;
  _format = std::move(format);
  _laid = false;
}

double TextField::width() const { return lay(), _width * std::fabs(scaleX); }
double TextField::height() const { return lay(), _height * std::fabs(scaleY); }
void TextField::width(double value) { _width = std::max(value, 0.0) / unit(scaleX), _laid = false; }
void TextField::height(double value) { _height = std::max(value, 0.0) / unit(scaleY), _laid = false; }

Goal TextField::goal(std::string_view property, double value) {
  if (property == "width") return {&_width, value / unit(scaleX)};
  if (property == "height") return {&_height, value / unit(scaleY)};
  return Node::goal(property, value);
}

double TextField::shownSize() const { return lay(), _size; }
int TextField::lines() const { return lay(), int(_lines.size()); }
double TextField::pen() const { return lay(), _pen; }

// Places the letters of each line from 0 on; `limit` 0 = no wrapping.
bool TextField::breakLines(double size, double limit) const {
  const double scale = size / _font->size;
  _letters.clear();
  _lines.assign(1, {0, 0, 0});
  bool fits = true;
  double pen = 0;
  size_t wordStart = 0;  // letters since the last blank, and the line's width before it
  double beforeWord = 0;
  uint32_t last = 0;
  std::string_view rest = _text;
  auto closeLine = [&](size_t end, double width) {
    _lines.back().count = end - _lines.back().first;
    _lines.back().width = width;
  };
  while (!rest.empty()) {
    uint32_t sign = takeSign(rest);
    if (sign == '\t') sign = ' ';
    if (sign == '\n') {
      closeLine(_letters.size(), pen);
      _lines.push_back({_letters.size(), 0, 0});
      wordStart = _letters.size();
      pen = beforeWord = 0;
      last = 0;
      continue;
    }
    const Glyph* glyph = leavesNoMark(sign) ? nullptr : _font->glyph(sign);
    if (!glyph) continue;
    if (_format.kerning && last) pen += _font->kern(last, sign) * scale;
    double from = pen;
    pen += glyph->advance * scale + (_format.bold && _font->spread > 0 ? size * boldness : 0);
    if (sign == ' ') {
      _letters.push_back({nullptr, from, 0});
      wordStart = _letters.size();
      beforeWord = from;
    } else {
      _letters.push_back({glyph, from, 0});
      if (limit > 0 && pen > limit + 0.01) {
        if (wordStart > _lines.back().first) {  // the word moves to a new line
          closeLine(wordStart, beforeWord);
          _lines.push_back({wordStart, 0, 0});
          double left = wordStart < _letters.size() ? _letters[wordStart].x : pen;
          for (size_t i = wordStart; i < _letters.size(); ++i) _letters[i].x -= left;
          pen -= left;
          beforeWord = 0;
        }
        if (pen > limit + 0.01) fits = false;
      }
    }
    last = sign;
  }
  closeLine(_letters.size(), pen);
  return fits;
}

void TextField::lay() const {
  if (_laid && _laidWidth == _width && _laidHeight == _height) return;
  _font = machine().fonts.find(_format.font);
  _letters.clear();
  _lines.clear();
  _size = _format.size;
  _pen = 0;
  _laid = true;
  if (_font && _font->size > 0) {
    double limit = _fit == Fit::both ? 0 : _width;
    auto tall = [&] { return double(_lines.size()) * _font->lineHeight * _size / _font->size; };
    bool fits = breakLines(_size, limit);
    if (_fit == Fit::box && _shrink)
      while (_size > smallestSize && (!fits || tall() > _height + _size * 0.25)) {
        _size = std::max(smallestSize, _size * 0.96);
        fits = breakLines(_size, limit);
      }
    if (size_t lines = _lines.size(); limit > 0 && lines > 1 && _format.hAlign == Align::centre) {
      // Read best when they are about equally long, and no word stands alone on the last one.
      double tooNarrow = 0, width = limit;
      while (width - tooNarrow > _size / 2) {
        double middle = (width + tooNarrow) / 2;
        (breakLines(_size, middle) && _lines.size() == lines ? width : tooNarrow) = middle;
      }
      breakLines(_size, width);
    }
    double widest = 0;
    for (const Line& line : _lines) widest = std::max(widest, line.width);
    if (_fit == Fit::both) _width = std::ceil(widest);
    if (_fit != Fit::box) _height = std::ceil(tall());

    double lineHeight = _font->lineHeight * _size / _font->size;
    double top =
        _format.vAlign == VAlign::top ? 0 : (_height - tall()) * (_format.vAlign == VAlign::centre ? 0.5 : 1);
    for (size_t n = 0; n < _lines.size(); ++n) {
      const Line& line = _lines[n];
      double left = _format.hAlign == Align::left
                        ? 0
                        : (_width - line.width) * (_format.hAlign == Align::centre ? 0.5 : 1);
      double y = top + double(n) * lineHeight;
      for (size_t i = line.first; i < line.first + line.count; ++i) _letters[i].x += left, _letters[i].y = y;
      _pen = left + line.width;
    }
  }
  _laidWidth = _width, _laidHeight = _height;
}

void TextField::drawLetters(Painter& painter, const Matrix& matrix, const Painter::Ink& ink,
                            Point offset) const {
  const Region& page = _font->page;
  double scale = _size / _font->size;
  for (const Letter& letter : _letters) {
    if (!letter.glyph || letter.glyph->width <= 0) continue;
    const Glyph& g = *letter.glyph;
    Rect uv{page.uv.x + g.x / page.texture->width, page.uv.y + g.y / page.texture->height,
            g.width / page.texture->width, g.height / page.texture->height};
    Rect box{letter.x + offset.x + g.xOffset * scale, letter.y + offset.y + g.yOffset * scale,
             g.width * scale, g.height * scale};
    if (!_format.italic) {
      painter.box(matrix, box, uv, ink);
      continue;
    }
    double baseline = letter.y + offset.y + _font->base * scale;  // slanted round the baseline
    painter.box(matrix * Matrix{1, 0, -slant, 1, slant * baseline, 0}, box, uv, ink);
  }
}

void TextField::draw(Painter& painter, const Matrix& matrix, double alpha) {
  lay();
  if (border) {
    for (Rect line : {Rect{0, 0, _width, 1},
                      {0, _height - 1, _width, 1},
                      {0, 0, 1, _height},
                      {_width - 1, 0, 1, _height}})
      painter.box(matrix, line, {}, {nullptr, _format.colour, alpha});
  }
  if (!_font || !_font->page || _letters.empty()) return;
  const Texture* page = _font->page.texture.get();
  if (_font->spread == 0) return drawLetters(painter, matrix, {page, _format.colour, alpha}, {});

  // Distances from 0 to 1 span this much of the target. Outlines, glows and shadows are the same letters,
  // fatter and softer.
  double zoom = std::sqrt(std::fabs(matrix.determinant())), scale = _size / _font->size;
  double range = 2 * _font->spread * scale * zoom;
  double bold = _format.bold ? _size * boldness * zoom : 0;
  auto ink = [&](uint32_t colour, double strength, double reach, double softness) {
    return Painter::Ink{page, colour, strength,
                        painter.letters({float(0.5 - reach / range), float(softness), float(range), 0})};
  };
  for (const TextEffect& effect : _format.effects) {
    double blur = effect.blur * zoom, strength = std::max(effect.strength, 0.0);
    if (strength == 0) continue;
    double ramp = std::max(blur / std::max(strength, 1.0), 0.0);
    double angle = effect.angle * std::numbers::pi / 180;
    Point offset{std::cos(angle) * effect.distance, std::sin(angle) * effect.distance};
    drawLetters(
        painter, matrix,
        ink(effect.colour, alpha * effect.alpha * std::min(strength, 1.0), bold + (blur - ramp) / 2, ramp),
        offset);
  }
  drawLetters(painter, matrix, ink(_format.colour, alpha, bold, 0), {});
  if (_format.underline)
    for (const Line& line : _lines)
      if (line.count) {
        const Letter& first = _letters[line.first];
        painter.box(matrix,
                    {first.x, first.y + (_font->base + _font->size * 0.1) * scale, line.width,
                     std::max(1.0, _size * 0.06)},
                    {}, {nullptr, _format.colour, alpha});
      }
}

void TextField::addPoints(Hull& hull, const Matrix& toSpace) const {
  lay();
  addBox(hull, toSpace, _width, _height);
}

}  // namespace platform
