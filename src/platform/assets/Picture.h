#pragma once

#include <string>
#include <string_view>

#include "platform/assets/FileBytes.h"
#include "platform/render/Renderer.h"

namespace platform {

// Pixels as textures take them.
struct Picture {
  int width = 0, height = 0;
  Texture::Kind kind = Texture::Kind::colour;
  std::span<const uint8_t> pixels;  // rows from the top, without gaps
  std::shared_ptr<const void> owner;
};

// A .tex file, whose pixels are taken as they lie there, or a png or jpg. Atlases go through `TextureFill`.
// `name` is for the error text.
Result<Picture> readPicture(const FileBytes& file, std::string_view name);

// Pixels 0xAABBGGRR, premultiplied, rows from the top.
Result<void> writePng(const std::string& path, std::span<const uint32_t> pixels, int width, int height);

}  // namespace platform
