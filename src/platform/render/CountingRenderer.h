#pragma once

#include "platform/render/Renderer.h"

namespace platform {

// Draws nothing. Keeps the last frame that went to the window, and counts.
class CountingRenderer : public Renderer {
 public:
  std::shared_ptr<Texture> texture(int width, int height, Texture::Kind kind, const void* pixels) override;
  std::shared_ptr<Texture> blank(int width, int height, Texture::Kind kind) override {
    return texture(width, height, kind, nullptr);
  }
  void fillRows(Texture&, int, int rows, const void*) override { filled += rows; }
  void draw(const Frame& frame, Texture& target) override;
  void draw(const Frame& frame, const Viewport& viewport) override;
  void restore() override { ++restored; }
  void present() override { ++frames; }
  std::vector<uint32_t> pixels(const Texture& texture) override;  // transparent
  std::vector<uint32_t> windowPixels(int& width, int& height) override;

  std::vector<Quad> quads;
  std::vector<Batch> batches;
  std::vector<Style> styles;
  Viewport viewport;
  int frames = 0, textures = 0, intoTextures = 0;  // shown, made, drawn into
  int filled = 0;                                  // rows
};

}  // namespace platform
