#include "platform/assets/Atlas.h"

#include <cmath>
#include <pugixml.hpp>

namespace platform {
namespace {

Error wrong(std::string_view name, std::string_view what) {
  return Error{std::string(name) + ": " + std::string(what)};
}

// The document's outermost element, when it is what was expected.
Result<pugi::xml_node> open(pugi::xml_document& document, std::string_view xml, const char* root,
                            std::string_view name) {
  auto parsed = document.load_buffer(xml.data(), xml.size(), pugi::parse_default, pugi::encoding_utf8);
  if (!parsed) return wrong(name, "at byte " + std::to_string(parsed.offset) + ": " + parsed.description());
  if (auto found = document.child(root)) return found;
  return wrong(name, std::string("no <") + root + "> in it");
}

double number(const pugi::xml_node& node, const char* attribute, double otherwise = 0) {
  double value = node.attribute(attribute).as_double(otherwise);
  return std::isfinite(value) ? value : otherwise;
}

Rect cellOf(const pugi::xml_node& node) {
  return {number(node, "x"), number(node, "y"), number(node, "width"), number(node, "height")};
}

bool within(const Rect& cell, double width, double height) {
  return cell.x >= 0 && cell.y >= 0 && cell.width >= 0 && cell.height >= 0 && cell.right() <= width &&
         cell.bottom() <= height;
}

}  // namespace

Result<Atlas> readAtlas(std::string_view xml, const std::shared_ptr<Texture>& texture,
                        std::string_view name) {
  pugi::xml_document document;
  auto root = open(document, xml, "TextureAtlas", name);
  if (!root) return Error{root.error()};
  double scale = number(*root, "scale", 1);
  if (scale <= 0) return wrong(name, "the scale has to be above 0");
  Atlas atlas;
  for (const pugi::xml_node& entry : root->children("SubTexture")) {
    std::string picture = entry.attribute("name").value();
    Rect cell = cellOf(entry);
    if (!within(cell, texture->width, texture->height))
      return wrong(name, picture + " lies outside the texture");
    double width = number(entry, "frameWidth", cell.width),
           height = number(entry, "frameHeight", cell.height);
    Region region;
    region.texture = texture;
    region.scale = scale;
    region.uv = {cell.x / texture->width, cell.y / texture->height, cell.width / texture->width,
                 cell.height / texture->height};
    region.width = number(entry, "unitWidth", width / scale);
    region.height = number(entry, "unitHeight", height / scale);
    double x = width > 0 ? region.width / width : 0, y = height > 0 ? region.height / height : 0;
    region.cell = {-number(entry, "frameX") * x, -number(entry, "frameY") * y, cell.width * x,
                   cell.height * y};
    atlas.insert_or_assign(std::move(picture), std::move(region));
  }
  return atlas;
}

Result<Font> readFont(std::string_view xml, const Region& page, std::string_view name) {
  pugi::xml_document document;
  auto root = open(document, xml, "font", name);
  if (!root) return Error{root.error()};
  Font font;
  font.name = root->attribute("name").value();
  font.size = number(*root, "size");
  font.lineHeight = number(*root, "lineHeight");
  font.base = number(*root, "base");
  font.spread = number(*root, "spread");
  font.page = page;
  if (font.size <= 0 || font.lineHeight <= 0) return wrong(name, "a font's size and line height are above 0");
  for (const pugi::xml_node& entry : root->children("char")) {
    Rect cell = cellOf(entry);
    if (!within(cell, page.width * page.scale, page.height * page.scale))
      return wrong(name, std::string("char ") + entry.attribute("id").value() + " lies outside the page");
    font.glyphs[entry.attribute("id").as_uint()] = {float(cell.x),
                                                    float(cell.y),
                                                    float(cell.width),
                                                    float(cell.height),
                                                    float(number(entry, "xoffset")),
                                                    float(number(entry, "yoffset")),
                                                    float(number(entry, "xadvance"))};
  }
  for (const pugi::xml_node& entry : root->children("kerning")) {
    uint64_t first = entry.attribute("first").as_uint();
    font.kerning[first << 32 | entry.attribute("second").as_uint()] = float(number(entry, "amount"));
  }
  return font;
}

}  // namespace platform
