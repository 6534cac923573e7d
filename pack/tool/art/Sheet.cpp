// Contact sheets: what the artists look at.
#include <algorithm>
#include <cstdio>
#include <functional>

#include "pack/tool/Parallel.h"
#include "pack/tool/art/Art.h"
#include "pack/tool/art/Svg.h"

namespace game {
namespace {

constexpr Color moss = {42, 71, 62, 255}, paper = {255, 240, 205, 255};
constexpr int pageWidth = 1800, pageHeight = 1800, gap = 12, labelHeight = 22;

struct Cell {
  Bitmap large, onMoss, onPaper, grey, label;
  int x = 0, y = 0;
  int width() const {
    return std::max(large.size.width + gap + onMoss.size.width, label.size.width) + 2 * gap;
  }
  int height() const {
    return std::max(large.size.height, 3 * (onMoss.size.height + gap)) + labelHeight + 2 * gap;
  }
};

void put(Bitmap& on, const Bitmap& picture, int left, int top) {
  for (int y = 0; y < picture.size.height; ++y) {
    for (int x = 0; x < picture.size.width; ++x) {
      Color from = picture.at(x, y);
      Color& to = on.at(left + x, top + y);
      auto over = [&](int a, int b) { return uint8_t(std::min(255, a + b * (255 - from.a) / 255)); };
      to = {over(from.r, to.r), over(from.g, to.g), over(from.b, to.b), 255};
    }
  }
}

Bitmap on(Color ground, const Bitmap& picture) {
  Bitmap result(picture.size);
  std::fill(result.pixels.begin(), result.pixels.end(), ground);
  put(result, picture, 0, 0);
  return result;
}

Bitmap inGrey(Bitmap picture) {
  for (Color& c : picture.pixels) c.r = c.g = c.b = uint8_t((c.r * 54 + c.g * 183 + c.b * 19) / 256);
  return picture;
}

Bitmap label(const std::string& name) {
  int width = int(name.size()) * 9 + 8;
  std::string svg = "<svg viewBox=\"0 0 " + std::to_string(width) + " 20\"><g data-text=\"" + name +
                    "\" data-size=\"14\" data-anchor=\"start\" transform=\"translate(0 15)\"/></svg>";
  return *drawSvg(svg, {width, 20}, Fit::stretch);
}

// In rows, the high ones first, on pages that still can be seen whole.
std::vector<std::vector<Cell>> arrange(std::vector<Cell> cells) {
  std::ranges::stable_sort(cells, std::greater(), &Cell::height);
  std::vector<std::vector<Cell>> pages(1);
  int x = 0, y = 0, row = 0;
  for (Cell& cell : cells) {
    if (x > 0 && x + cell.width() > pageWidth) x = 0, y += row, row = 0;
    if (y > 0 && x == 0 && y + cell.height() > pageHeight) y = 0, pages.emplace_back();
    cell.x = x, cell.y = y;
    x += cell.width(), row = std::max(row, cell.height());
    pages.back().push_back(std::move(cell));
  }
  return pages;
}

Bitmap drawPage(const std::vector<Cell>& cells) {
  Size size;
  for (const Cell& cell : cells) {
    size.width = std::max(size.width, cell.x + cell.width());
    size.height = std::max(size.height, cell.y + cell.height());
  }
  Bitmap page(size);
  std::ranges::fill(page.pixels, Color{88, 116, 104, 255});
  for (const Cell& cell : cells) {
    int x = cell.x + gap, y = cell.y + gap;
    put(page, cell.label, x, y);
    y += labelHeight;
    put(page, cell.large, x, y);
    x += cell.large.size.width + gap;
    for (const Bitmap* small : {&cell.onMoss, &cell.onPaper, &cell.grey}) {
      put(page, *small, x, y);
      y += small->size.height + gap;
    }
  }
  return page;
}

}  // namespace

void Art::sheet(const std::string& atlas, const std::string& part, const Path& out, Report& report) const {
  std::vector<const Picture*> pictures;
  for (const Picture* picture : ofAtlas(atlas)) {
    if (picture->name.find(part) != std::string::npos) pictures.push_back(picture);
  }
  if (pictures.empty()) return report.fault("no picture of " + atlas + " has " + part + " in its name");

  std::vector<Cell> cells(pictures.size());
  parallel(cells.size(), [&](size_t i) {
    const Picture& picture = *pictures[i];
    bool web = picture.phone.none();
    Extent size = web ? picture.web : picture.phone;
    double fits = 800. / std::max(size.width, size.height);
    auto large = draw(picture, web, std::min(2., fits)), small = draw(picture, web, std::min(.5, fits / 4));
    if (!large || !small) return report.fault(large.error());
    cells[i] = {*large, on(moss, *small), on(paper, *small), inGrey(on(moss, *small)), label(picture.name)};
  });
  int number = 0;
  for (const auto& page : arrange(std::move(cells))) {
    Path file = out;
    if (++number > 1) file.replace_filename(out.stem().string() + "-" + std::to_string(number) + ".png");
    if (auto done = writeFile(file, asPng(drawPage(page))); !done) return report.fault(done.error());
    std::printf("%s\n", file.c_str());
  }
}

}  // namespace game
