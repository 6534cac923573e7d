#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "platform/assets/Font.h"

namespace platform {

// The fonts that texts find by name. The first one that comes is the default: an unknown name gives it, never
// an error.
class Fonts {
 public:
  void add(std::shared_ptr<const Font> font);
  void remove(std::string_view name);
  std::shared_ptr<const Font> find(std::string_view name) const;  // null only while there is none at all
  bool hasBitmapFont(std::string_view name) const;

 private:
  std::map<std::string, std::shared_ptr<const Font>, std::less<>> _fonts;
  std::shared_ptr<const Font> _default;
};

}  // namespace platform
