#include "pack/tool/art/Lettering.h"

#include <ft2build.h>
#include <hb-ft.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include <cstdio>
#include <cstdlib>
#include <mutex>

namespace game {
namespace {

struct Pen {
  std::string path;
  double scale, x;

  void add(char command, std::initializer_list<const FT_Vector*> points) {
    path += command;
    for (const FT_Vector* p : points) {
      char text[48];
      std::snprintf(text, sizeof text, "%.2f %.2f ", x + double(p->x) * scale, -double(p->y) * scale);
      path += text;
    }
  }
};

const FT_Outline_Funcs drawing = {
    [](const FT_Vector* to, void* pen) { return static_cast<Pen*>(pen)->add('M', {to}), 0; },
    [](const FT_Vector* to, void* pen) { return static_cast<Pen*>(pen)->add('L', {to}), 0; },
    [](const FT_Vector* c, const FT_Vector* to, void* pen) {
      return static_cast<Pen*>(pen)->add('Q', {c, to}), 0;
    },
    [](const FT_Vector* c, const FT_Vector* d, const FT_Vector* to, void* pen) {
      return static_cast<Pen*>(pen)->add('C', {c, d, to}), 0;
    },
    0,
    0};

struct Face {
  FT_Library library;
  FT_Face face;
  hb_font_t* shaper;

  Face() {
    if (FT_Init_FreeType(&library) != 0 || FT_New_Face(library, GAME_FONT, 0, &face) != 0) {
      std::fprintf(stderr, "%s: can't be read\n", GAME_FONT);
      std::exit(1);
    }
    FT_Set_Char_Size(face, face->units_per_EM * 64, 0, 72, 72);
    shaper = hb_ft_font_create(face, nullptr);
  }
};

}  // namespace

Lettering::Line Lettering::line(const std::string& utf8, double size, double spacing) {
  static std::mutex mutex;
  std::lock_guard lock(mutex);
  static Face font;

  hb_buffer_t* buffer = hb_buffer_create();
  hb_buffer_add_utf8(buffer, utf8.c_str(), -1, 0, -1);
  hb_buffer_guess_segment_properties(buffer);
  hb_shape(font.shaper, buffer, nullptr, 0);
  unsigned count = 0;
  const hb_glyph_info_t* glyphs = hb_buffer_get_glyph_infos(buffer, &count);
  const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);

  double scale = size / (font.face->units_per_EM * 64.);
  Pen pen{"", scale, 0};
  for (unsigned i = 0; i < count; ++i) {
    if (FT_Load_Glyph(font.face, glyphs[i].codepoint, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) == 0) {
      FT_Outline_Decompose(&font.face->glyph->outline, &drawing, &pen);
    }
    pen.x += places[i].x_advance * scale + spacing;
  }
  hb_buffer_destroy(buffer);
  return {pen.path, pen.x - spacing};
}

}  // namespace game
