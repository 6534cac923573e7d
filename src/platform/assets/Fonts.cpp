#include "platform/assets/Fonts.h"

#include <utility>

namespace platform {

void Fonts::add(std::shared_ptr<const Font> font) {
  if (!font) return;
  if (!_default) _default = font;
  std::string name = font->name;
  _fonts[std::move(name)] = std::move(font);
}

void Fonts::remove(std::string_view name) {
  if (auto found = _fonts.find(name); found != _fonts.end()) _fonts.erase(found);
}

std::shared_ptr<const Font> Fonts::find(std::string_view name) const {
  auto found = _fonts.find(name);
  return found == _fonts.end() ? _default : found->second;
}

bool Fonts::hasBitmapFont(std::string_view name) const {
  auto found = _fonts.find(name);
  return found != _fonts.end() && found->second->spread == 0;
}

}  // namespace platform
