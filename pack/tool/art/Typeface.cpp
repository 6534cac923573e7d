#include "pack/tool/art/Typeface.h"

#include <ft2build.h>
#include <hb-ft.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include <cstdio>
#include <cstdlib>

using platform::Point;

namespace game {
namespace {

struct Pen {
  std::vector<Typeface::Curve> curves;
  double scale;
  Point at;
  bool first = false;

  Point point(const FT_Vector* v) const { return {double(v->x) * scale, -double(v->y) * scale}; }
  void curve(Point control1, Point control2, Point to) {
    curves.push_back({at, control1, control2, to, first});
    at = to, first = false;
  }
};

Pen& pen(void* user) { return *static_cast<Pen*>(user); }

int moveTo(const FT_Vector* to, void* user) {
  pen(user).at = pen(user).point(to);
  pen(user).first = true;
  return 0;
}

int lineTo(const FT_Vector* to, void* user) {
  Point from = pen(user).at, end = pen(user).point(to);
  pen(user).curve(from + (end - from) * (1 / 3.), from + (end - from) * (2 / 3.), end);
  return 0;
}

int quadTo(const FT_Vector* control, const FT_Vector* to, void* user) {
  Point from = pen(user).at, c = pen(user).point(control), end = pen(user).point(to);
  pen(user).curve(from + (c - from) * (2 / 3.), end + (c - end) * (2 / 3.), end);
  return 0;
}

int cubicTo(const FT_Vector* control1, const FT_Vector* control2, const FT_Vector* to, void* user) {
  pen(user).curve(pen(user).point(control1), pen(user).point(control2), pen(user).point(to));
  return 0;
}

std::vector<Typeface::Placed> shape(hb_font_t* shaper, hb_buffer_t* buffer, double scale) {
  hb_buffer_guess_segment_properties(buffer);
  hb_shape(shaper, buffer, nullptr, 0);
  unsigned count = 0;
  const hb_glyph_info_t* glyphs = hb_buffer_get_glyph_infos(buffer, &count);
  const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
  std::vector<Typeface::Placed> line;
  double x = 0;
  for (unsigned i = 0; i < count; ++i) {
    line.push_back({glyphs[i].codepoint, x, places[i].x_advance * scale});
    x += line.back().advance;
  }
  hb_buffer_destroy(buffer);
  return line;
}

}  // namespace

struct Typeface::Handles {
  FT_Library library;
  FT_Face face;
  hb_font_t* shaper;
  double scale;  // from the libraries' numbers to shares of the size
};

Typeface::Typeface() : _font(new Handles) {
  if (FT_Init_FreeType(&_font->library) != 0 ||
      FT_New_Face(_font->library, GAME_FONT, 0, &_font->face) != 0) {
    std::fprintf(stderr, "%s: can't be read\n", GAME_FONT);
    std::exit(1);
  }
  FT_Set_Char_Size(_font->face, _font->face->units_per_EM * 64, 0, 72, 72);
  _font->scale = 1 / (_font->face->units_per_EM * 64.);
  _font->shaper = hb_ft_font_create(_font->face, nullptr);
}

Typeface::~Typeface() {
  hb_font_destroy(_font->shaper);
  FT_Done_Face(_font->face);
  FT_Done_FreeType(_font->library);
  delete _font;
}

Typeface& Typeface::ofThisThread() {
  thread_local Typeface typeface;
  return typeface;
}

double Typeface::ascent() const { return double(_font->face->ascender) / _font->face->units_per_EM; }

double Typeface::descent() const { return -double(_font->face->descender) / _font->face->units_per_EM; }

unsigned Typeface::glyph(uint32_t code) const { return FT_Get_Char_Index(_font->face, code); }

Typeface::Letter Typeface::letter(unsigned glyph) const {
  static const FT_Outline_Funcs drawing = {moveTo, lineTo, quadTo, cubicTo, 0, 0};
  if (FT_Load_Glyph(_font->face, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0) return {};
  Pen pen{{}, _font->scale, {}};
  FT_Outline_Decompose(&_font->face->glyph->outline, &drawing, &pen);
  return {pen.curves, double(_font->face->glyph->advance.x) * _font->scale};
}

std::vector<Typeface::Placed> Typeface::line(const std::string& utf8) const {
  hb_buffer_t* buffer = hb_buffer_create();
  hb_buffer_add_utf8(buffer, utf8.c_str(), -1, 0, -1);
  return shape(_font->shaper, buffer, _font->scale);
}

double Typeface::kerning(uint32_t first, uint32_t second) const {
  hb_buffer_t* buffer = hb_buffer_create();
  uint32_t pair[] = {first, second};
  hb_buffer_add_utf32(buffer, pair, 2, 0, 2);
  auto placed = shape(_font->shaper, buffer, _font->scale);
  if (placed.size() != 2) return 0;  // a ligature
  FT_Load_Glyph(_font->face, placed[0].glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP);
  return placed[0].advance - double(_font->face->glyph->advance.x) * _font->scale;
}

}  // namespace game
