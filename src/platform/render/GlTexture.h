#pragma once

#include <memory>
#include <vector>

#include "platform/render/Renderer.h"

namespace platform {

class GlTexture;

// All textures of one renderer, which they may outlive.
struct GlTextures {
  std::vector<GlTexture*> all;
  bool usable = true;
};

class GlTexture : public Texture {
 public:
  GlTexture(std::shared_ptr<GlTextures> family, int width, int height, Kind kind);
  ~GlTexture() override;

  void create();  // without pixels: fill or clear it
  void fill(int top, int rows, const void* pixels);
  void clear();  // transparent
  void destroy();
  unsigned name() const { return _name; }
  unsigned framebuffer() const;  // to draw into it and to read it

 private:
  std::shared_ptr<GlTextures> _family;
  unsigned _name = 0;
  mutable unsigned _framebuffer = 0;  // made when first asked for
};

}  // namespace platform
