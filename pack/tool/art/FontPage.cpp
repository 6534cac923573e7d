#include "pack/tool/art/FontPage.h"

#include <algorithm>
#include <cctype>
#include <cmath>
#include <cstdio>
#include <cstring>
#include <pugixml.hpp>
#include <span>
#include <sstream>

#include "pack/tool/Parallel.h"
#include "pack/tool/art/Packing.h"
#include "pack/tool/art/Typeface.h"

using platform::Error;
using platform::Hull;
using platform::Point;
using platform::Result;

namespace game {
namespace {

constexpr double size = 64, spread = 10;

struct Edge {
  Point from, to;
};

struct Cell {
  uint32_t code;
  unsigned glyph;
  Box box;  // relative to the pen and the baseline
  double advance;
  std::vector<uint8_t> pixels;
};

using Range = std::pair<uint32_t, uint32_t>;

// What the page says while it loads, in English.
constexpr Range first[] = {{0x20, 0x7e}, {0x2018, 0x2019}, {0x2026, 0x2026}};
// Latin with the accents of European languages, Greek, Cyrillic, signs.
constexpr Range all[] = {{0x20, 0x7e},     {0xa0, 0x17f},    {0x218, 0x21b},   {0x370, 0x3ff},
                         {0x400, 0x45f},   {0x490, 0x491},   {0x1e9e, 0x1e9e}, {0x2010, 0x2044},
                         {0x20a0, 0x20bf}, {0x2116, 0x2122}, {0x2190, 0x2193}, {0x2212, 0x2212},
                         {0x221e, 0x221e}};

std::vector<Edge> edgesOf(const Typeface::Letter& letter) {
  constexpr int steps = 8;
  std::vector<Edge> edges;
  for (const auto& [from, c1, c2, to, first] : letter.curves) {
    Point before = from * size;
    for (int i = 1; i <= steps; ++i) {
      double t = double(i) / steps, u = 1 - t;
      Point at = (from * (u * u * u) + c1 * (3 * u * u * t) + c2 * (3 * u * t * t) + to * (t * t * t)) * size;
      if (!(at == before)) edges.push_back({before, at});
      before = at;
    }
  }
  return edges;
}

bool inside(const std::vector<Edge>& edges, Point p) {
  int turns = 0;
  for (const auto& [a, b] : edges) {
    if ((a.y <= p.y) == (b.y <= p.y)) continue;
    double x = a.x + (p.y - a.y) / (b.y - a.y) * (b.x - a.x);
    if (x > p.x) turns += a.y < b.y ? 1 : -1;
  }
  return turns != 0;
}

// Some letters are put together from overlapping parts: an edge with ink on both sides is none.
std::vector<Edge> outerEdges(const std::vector<Edge>& edges) {
  std::vector<Edge> outer;
  for (const Edge& edge : edges) {
    Point along = edge.to - edge.from, middle = edge.from + along * .5;
    Point aside = Point{-along.y, along.x} * (.01 / along.length());
    if (inside(edges, middle + aside) != inside(edges, middle - aside)) outer.push_back(edge);
  }
  return outer;
}

double distance(const std::vector<Edge>& edges, Point p) {
  double nearest = spread * spread;
  for (const auto& [a, b] : edges) {
    Point along = b - a, to = p - a;
    double share =
        std::clamp((to.x * along.x + to.y * along.y) / (along.x * along.x + along.y * along.y), 0., 1.);
    Point off = to - along * share;
    nearest = std::min(nearest, off.x * off.x + off.y * off.y);
  }
  return std::sqrt(nearest);
}

void draw(Cell& cell) {
  auto letter = Typeface::ofThisThread().letter(cell.glyph);
  cell.advance = letter.advance * size;
  auto edges = outerEdges(edgesOf(letter));
  if (edges.empty()) return;
  Hull hull;
  for (const Edge& edge : edges) hull.add(edge.from);
  int left = int(std::floor(hull.rect().x - spread)), top = int(std::floor(hull.rect().y - spread));
  cell.box = {left, top, int(std::ceil(hull.rect().right() + spread)) - left,
              int(std::ceil(hull.rect().bottom() + spread)) - top};
  for (int y = 0; y < cell.box.height; ++y) {
    for (int x = 0; x < cell.box.width; ++x) {
      Point p{left + x + .5, top + y + .5};
      double away = distance(edges, p) * (inside(edges, p) ? 1 : -1);
      cell.pixels.push_back(uint8_t(std::lround(std::clamp(.5 + away / (2 * spread), 0., 1.) * 255)));
    }
  }
}

std::string texture(const std::vector<Cell>& cells, const std::vector<Box>& places, Size page) {
  uint32_t head[4] = {0, 1, uint32_t(page.width), uint32_t(page.height)};
  std::memcpy(head, "PTX1", 4);
  std::string bytes(reinterpret_cast<const char*>(head), sizeof head);
  bytes.resize(sizeof head + size_t(page.width) * size_t(page.height));
  for (size_t i = 0; i < cells.size(); ++i) {
    for (int row = 0; row < cells[i].box.height; ++row) {
      size_t to = sizeof head + size_t(places[i].y + row) * size_t(page.width) + size_t(places[i].x);
      std::memcpy(&bytes[to], &cells[i].pixels[size_t(row) * size_t(cells[i].box.width)],
                  size_t(cells[i].box.width));
    }
  }
  for (size_t at = bytes.size(); at-- > sizeof head + size_t(page.width);)
    bytes[at] = char(bytes[at] - bytes[at - size_t(page.width)]);
  return bytes;
}

std::string number(double value) {
  char text[32];
  std::snprintf(text, sizeof text, "%g", std::round(value * 100) / 100);
  return text;
}

// 0 for digits and signs, which stand beside all letters.
int alphabet(uint32_t code) {
  if (code >= 0x370 && code < 0x400) return 2;
  if (code >= 0x400 && code < 0x500) return 3;
  return code >= 0xc0 && code < 0x250 ? 1 : std::isalpha(int(code & 0x7f)) && code < 0x7f ? 1 : 0;
}

bool meet(uint32_t a, uint32_t b) {
  return alphabet(a) == alphabet(b) || alphabet(a) == 0 || alphabet(b) == 0;
}

// All letters that may follow each letter, with what is worth mentioning.
std::vector<std::vector<std::pair<uint32_t, double>>> kerningOf(const std::vector<Cell>& cells) {
  std::vector<std::vector<std::pair<uint32_t, double>>> pairs(cells.size());
  parallel(cells.size(), [&](size_t i) {
    for (const Cell& next : cells) {
      if (!meet(cells[i].code, next.code)) continue;
      double amount = Typeface::ofThisThread().kerning(cells[i].code, next.code) * size;
      if (std::abs(amount) >= 1) pairs[i].push_back({next.code, amount});
    }
  });
  return pairs;
}

Result<void> bake(Baked& baked, const std::string& name, std::span<const Range> letters) {
  const Typeface& font = Typeface::ofThisThread();
  std::vector<Cell> cells;
  for (auto [code, last] : letters)
    for (; code <= last; ++code)
      if (unsigned glyph = font.glyph(code)) cells.push_back({code, glyph});
  cells.push_back({0, font.glyph('?')});  // stands in for letters that are missing here
  parallel(cells.size(), [&](size_t i) { draw(cells[i]); });
  std::vector<Box> places;
  for (const Cell& cell : cells) places.push_back({0, 0, cell.box.width + 1, cell.box.height + 1});
  Size page = packCells(places);
  if (page.none()) return Error{"the font's letters don't fit on one page"};

  pugi::xml_document document;
  auto root = document.append_child("font");
  root.append_attribute("name") = "Merge Pro Bold";
  root.append_attribute("size") = size;
  root.append_attribute("lineHeight") = number((font.ascent() + font.descent()) * size).c_str();
  root.append_attribute("base") = number(font.ascent() * size).c_str();
  root.append_attribute("spread") = spread;
  root.append_attribute("page") = (name + ".tex").c_str();
  for (size_t i = 0; i < cells.size(); ++i) {
    const Cell& cell = cells[i];
    auto node = root.append_child("char");
    node.append_attribute("id") = cell.code;
    node.append_attribute("x") = places[i].x;
    node.append_attribute("y") = places[i].y;
    node.append_attribute("width") = cell.box.width;
    node.append_attribute("height") = cell.box.height;
    node.append_attribute("xoffset") = cell.box.x;
    node.append_attribute("yoffset") = number(font.ascent() * size + cell.box.y).c_str();
    node.append_attribute("xadvance") = number(cell.advance).c_str();
  }
  auto kerning = kerningOf(cells);
  for (size_t i = 0; i < cells.size(); ++i) {
    for (auto [next, amount] : kerning[i]) {
      auto node = root.append_child("kerning");
      node.append_attribute("first") = cells[i].code;
      node.append_attribute("second") = next;
      node.append_attribute("amount") = number(amount).c_str();
    }
  }
  std::ostringstream text;
  document.save(text, "", pugi::format_raw | pugi::format_no_declaration);
  auto done = baked.write("fonts", "embed/" + name + ".tex", texture(cells, places, page));
  return done ? baked.write("fonts", "embed/" + name + ".fnt", text.str()) : done;
}

}  // namespace

Result<void> bakeFontPages(Baked& baked) {
  auto done = bake(baked, "firstFont", first);
  return done ? bake(baked, "font", all) : done;
}

}  // namespace game
