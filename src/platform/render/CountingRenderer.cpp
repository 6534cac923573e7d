#include "platform/render/CountingRenderer.h"

namespace platform {

std::shared_ptr<Texture> CountingRenderer::texture(int width, int height, Texture::Kind kind, const void*) {
  if (width < 1 || height < 1 || width > largestTexture || height > largestTexture) return nullptr;
  ++textures;
  auto made = std::make_shared<Texture>();
  made->width = width;
  made->height = height;
  made->kind = kind;
  return made;
}

void CountingRenderer::draw(const Frame&, Texture&) { ++intoTextures; }

void CountingRenderer::draw(const Frame& frame, const Viewport& to) {
  quads.assign(frame.quads.begin(), frame.quads.end());
  batches.assign(frame.batches.begin(), frame.batches.end());
  styles.assign(frame.styles.begin(), frame.styles.end());
  viewport = to;
}

std::vector<uint32_t> CountingRenderer::pixels(const Texture& texture) {
  return std::vector<uint32_t>(size_t(texture.width) * size_t(texture.height));
}

std::vector<uint32_t> CountingRenderer::windowPixels(int& width, int& height) {
  width = viewport.x + viewport.width;
  height = viewport.y + viewport.height;
  return std::vector<uint32_t>(size_t(width) * size_t(height));
}

}  // namespace platform
