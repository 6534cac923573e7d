#include "pack/tool/art/Svg.h"

#include <librsvg/rsvg.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <pugixml.hpp>
#include <sstream>

#include "pack/tool/art/Typeface.h"

using platform::Error;
using platform::Result;

namespace game {
namespace {

void addPath(pugi::xml_node group, const std::string& path, const char* paint, double width) {
  auto node = group.append_child("path");
  node.append_attribute("d") = path.c_str();
  if (paint) node.append_attribute("fill") = paint;
  if (width <= 0) return;
  if (paint) node.append_attribute("stroke") = paint;
  node.append_attribute("stroke-width") = width;
  node.append_attribute("stroke-linejoin") = "round";
}

// The word's outlines as path data, and its width.
std::string outlines(const std::string& utf8, double size, double spacing, double& width) {
  std::string path;
  char text[160];
  const Typeface& font = Typeface::ofThisThread();
  double gaps = 0;
  for (auto [glyph, x, advance] : font.line(utf8)) {
    double left = x * size + gaps;
    for (const auto& [from, c1, c2, to, first] : font.letter(glyph).curves) {
      if (first) {
        std::snprintf(text, sizeof text, "M%.2f %.2f", left + from.x * size, from.y * size);
        path += text;
      }
      std::snprintf(text, sizeof text, "C%.2f %.2f %.2f %.2f %.2f %.2f", left + c1.x * size, c1.y * size,
                    left + c2.x * size, c2.y * size, left + to.x * size, to.y * size);
      path += text;
    }
    width = left + advance * size;
    gaps += spacing;
  }
  return path;
}

// <g data-text="Wow!" data-size="40" …/> gets the word's outlines: the rim below, the letters above it.
void addWords(pugi::xml_node group) {
  double size = group.attribute("data-size").as_double(30), width = 0;
  std::string path = outlines(group.attribute("data-text").value(), size,
                              group.attribute("data-spacing").as_double(), width);
  std::string anchor = group.attribute("data-anchor").as_string("middle");
  double shift = anchor == "start" ? 0 : anchor == "end" ? -width : -width / 2;
  auto inner = group.append_child("g");
  char place[48];
  std::snprintf(place, sizeof place, "translate(%.2f 0)", shift);
  inner.append_attribute("transform") = place;
  double fat = group.attribute("data-fat").as_double() * size * 2;
  if (auto rim = group.attribute("data-rim")) {
    addPath(inner, path, rim.value(), fat + 2 * group.attribute("data-rim-width").as_double(size * .08));
  }
  addPath(inner, path, group.attribute("fill").as_string("#fff"), fat);
}

Result<void> read(const std::string& svg, pugi::xml_document& document) {
  auto parsed = document.load_buffer(svg.data(), svg.size(), pugi::parse_full);
  if (!parsed) {
    auto line = 1 + std::count(svg.begin(), svg.begin() + parsed.offset, '\n');
    return Error{"line " + std::to_string(line) + ": " + parsed.description()};
  }
  if (!document.child("svg")) return Error{"expected an svg element"};
  return {};
}

}  // namespace

Result<Size> svgSize(const std::string& svg) {
  pugi::xml_document document;
  if (auto done = read(svg, document); !done) return Error{done.error()};
  auto root = document.child("svg");
  double x, y, width = root.attribute("width").as_double(), height = root.attribute("height").as_double();
  if (width <= 0 || height <= 0) {
    std::istringstream box(root.attribute("viewBox").value());
    box >> x >> y >> width >> height;
  }
  if (width <= 0 || height <= 0) return Error{"expected a width and height, or a viewBox"};
  return Size{int(std::ceil(width)), int(std::ceil(height))};
}

Result<Bitmap> drawSvg(const std::string& svg, Size pixels, Fit fit) {
  pugi::xml_document document;
  if (auto done = read(svg, document); !done) return Error{done.error()};
  auto root = document.child("svg");
  if (!root.attribute("viewBox")) {
    std::string box =
        "0 0 " + std::string(root.attribute("width").value()) + " " + root.attribute("height").value();
    root.append_attribute("viewBox") = box.c_str();
  }
  root.remove_attribute("preserveAspectRatio");
  root.append_attribute("preserveAspectRatio") = fit == Fit::stretch ? "none" : "xMidYMid slice";
  for (auto& found : document.select_nodes("//*[@data-text]")) addWords(found.node());
  std::ostringstream text;
  document.save(text, "", pugi::format_raw);
  std::string source = text.str();

  GError* error = nullptr;
  auto* handle =
      rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(source.data()), source.size(), &error);
  Bitmap bitmap(pixels);
  if (handle) {
    auto* surface = cairo_image_surface_create_for_data(
        reinterpret_cast<unsigned char*>(bitmap.pixels.data()), CAIRO_FORMAT_ARGB32, pixels.width,
        pixels.height, pixels.width * 4);
    auto* cairo = cairo_create(surface);
    RsvgRectangle whole{0, 0, double(pixels.width), double(pixels.height)};
    rsvg_handle_render_document(handle, cairo, &whole, &error);
    cairo_destroy(cairo);
    cairo_surface_destroy(surface);
    g_object_unref(handle);
  }
  if (error) {
    Error said{error->message};
    g_error_free(error);
    return said;
  }
  for (Color& c : bitmap.pixels) std::swap(c.r, c.b);  // cairo's order is blue, green, red
  return bitmap;
}

Result<Bitmap> SharedRendering::draw(const std::string& svg, Size pixels, Fit fit) {
  std::unique_lock lock(_mutex);
  Rendered& rendered = _sizes[{pixels.width, pixels.height}];
  lock.unlock();
  std::call_once(rendered.once, [&] { rendered.bitmap = drawSvg(svg, pixels, fit); });
  return *rendered.bitmap;
}

}  // namespace game
