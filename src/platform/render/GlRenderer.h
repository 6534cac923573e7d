#pragma once

#include "platform/base/Result.h"
#include "platform/render/GlBuffer.h"
#include "platform/render/Renderer.h"

namespace platform {

class SdlWindow;
class GlTexture;
struct GlTextures;

// What isn't given is chosen to suit the machine.
struct GlOptions {
  int slots = 0;     // textures a batch
  int samples = -1;  // a pixel, for smooth edges
};

// Draws with OpenGL ES 3, in the page WebGL 2: quads as instances, one shader for pictures, text and colour
// matrices. The window's picture is drawn into a framebuffer of our own first, and only when it differs from
// the one before.
class GlRenderer : public Renderer {
 public:
  static Result<std::unique_ptr<GlRenderer>> create(SdlWindow& window, GlOptions options = {});
  ~GlRenderer() override;

  std::shared_ptr<Texture> texture(int width, int height, Texture::Kind kind, const void* pixels) override;
  std::shared_ptr<Texture> blank(int width, int height, Texture::Kind kind) override;
  void fillRows(Texture& texture, int top, int rows, const void* pixels) override;
  void draw(const Frame& frame, Texture& target) override;
  void draw(const Frame& frame, const Viewport& viewport) override;
  void present() override;
  void restore() override;
  std::vector<uint32_t> pixels(const Texture& texture) override;
  std::vector<uint32_t> windowPixels(int& width, int& height) override;

 private:
  // A frame as it was handed over, to compare the next one with.
  struct Drawing {
    std::vector<Quad> quads;
    std::vector<Batch> batches;
    std::vector<Style> styles;
    Frame frame;
    Viewport viewport;
    void take(const Frame& from, const Viewport& to);
    bool operator==(const Drawing& other) const;
  };
  // A framebuffer with its picture; several samples a pixel are first brought down to one in another.
  struct Canvas {
    unsigned framebuffer = 0, picture = 0;
  };

  GlRenderer(SdlWindow& window, GlOptions options);
  Result<void> build();
  void clear();
  void resize(int width, int height);
  Canvas canvas(int samples);
  void discard(Canvas& canvas);
  void run(const Frame& frame, const Viewport& viewport);
  void run(const Batch& batch, size_t quadsAt, size_t stylesAt);
  std::vector<uint32_t> read(unsigned framebuffer, int width, int height);

  SdlWindow& _window;
  int _samples;
  std::shared_ptr<GlTextures> _textures;
  std::shared_ptr<Texture> _white;
  GlBuffer _quads, _styles;
  unsigned _program = 0, _attributes = 0;
  int _scale = -1, _pixels = -1;  // uniforms
  Canvas _drawn, _shown;          // one and the same without samples
  int _width = 0, _height = 0;
  std::vector<Drawing> _now, _before;
  size_t _count = 0, _countBefore = 0;
  bool _texturesChanged = true;
};

}  // namespace platform
