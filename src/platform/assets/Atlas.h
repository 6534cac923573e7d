#pragma once

#include <map>
#include <string>
#include <string_view>

#include "platform/assets/Font.h"
#include "platform/assets/Region.h"
#include "platform/base/Result.h"

namespace platform {

// The pictures on one texture, by name.
using Atlas = std::map<std::string, Region, std::less<>>;

// `name` is for the error texts.
Result<Atlas> readAtlas(std::string_view xml, const std::shared_ptr<Texture>& texture, std::string_view name);

// The letters lie on `page`: a texture of distances, or a picture of an atlas.
Result<Font> readFont(std::string_view xml, const Region& page, std::string_view name);

}  // namespace platform
