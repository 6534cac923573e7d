#pragma once

#include <memory>

#include "platform/base/Geometry.h"
#include "platform/render/Renderer.h"

namespace platform {

// A picture: a piece of a texture, measured in design units. None when it has no texture.
struct Region {
  std::shared_ptr<Texture> texture;
  Rect uv{0, 0, 1, 1};           // the cell's place on the texture, 0 to 1
  double width = 0, height = 0;  // of the whole picture
  Rect cell;         // where the cell lies in the picture; smaller than it when its frame was trimmed
  double scale = 1;  // texture pixels that make one unit

  Region() = default;
  // The whole texture.
  explicit Region(std::shared_ptr<Texture> whole, double pixelsPerUnit = 1)
      : texture(std::move(whole)), scale(pixelsPerUnit) {
    if (!texture) return;
    width = texture->width / scale, height = texture->height / scale;
    cell = {0, 0, width, height};
  }
  explicit operator bool() const { return texture != nullptr; }
};

}  // namespace platform
