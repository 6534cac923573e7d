#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

namespace platform {

// What a display tree becomes: a list of quads that the GPU draws as they are.

enum class Blend : uint8_t { normal, add, screen, erase };

class Texture {
 public:
  enum class Kind : uint8_t { colour, distance };  // premultiplied RGBA, or one byte a pixel
  virtual ~Texture() = default;
  int width = 0, height = 0;
  Kind kind = Kind::colour;
};

// A corner, two edges, three texture corners (upper left, upper right, lower left; the fourth follows).
struct Quad {
  enum Flag : uint8_t {
    triangle = 1,  // only the half at the corner
    additive = 2,  // adds its light, in the same batch as normal ones
    glyph = 4      // the texture holds distances; the style says how they become letters
  };
  float x, y, ax, ay, bx, by;  // in the target's logical units
  uint16_t uv[6];              // 0..65535 over the texture
  uint32_t colour;             // premultiplied, 0xAABBGGRR: red in the lowest byte
  uint8_t slot, flags;         // which of the batch's textures
  uint16_t style;              // which of the batch's styles; 0 = none
};
static_assert(sizeof(Quad) == 44);

// A colour matrix (rows red, green, blue: three factors and an offset), and how distances become letters: the
// threshold (0.5 = the letter itself, less = fatter), the edge's softness in the target's units (0 = sharp),
// the target's units that distances from 0 to 1 span (twice the font's spread, scaled as the text is),
// unused.
struct Style {
  std::array<float, 12> matrix{1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0};
  std::array<float, 4> text{0.5f, 0, 0, 0};
  friend bool operator==(const Style&, const Style&) = default;
};

inline constexpr int texturesPerBatch = 8;
inline constexpr uint32_t stylesPerBatch = 256;
inline constexpr int largestTexture = 4096;  // pixels a side

struct Batch {
  uint32_t first = 0, count = 0;
  Blend blend = Blend::normal;
  uint32_t styles = 0;  // its group of styles: the first, second ... `stylesPerBatch` of the frame's
  std::array<const Texture*, texturesPerBatch> textures{};  // none: plain white
  friend bool operator==(const Batch&, const Batch&) = default;
};

struct Frame {
  std::span<const Quad> quads;
  std::span<const Batch> batches;
  std::span<const Style> styles;  // in groups of `stylesPerBatch`, whose first one is neutral
  double width = 0, height = 0;   // logical size of the target
  uint32_t background = 0;        // 0xAABBGGRR, premultiplied; laid down first unless `keep`
  bool keep = false;              // draw over what is there
};

// Pixel rectangle of the window that a frame is drawn into.
struct Viewport {
  int x = 0, y = 0, width = 0, height = 0;
  friend bool operator==(const Viewport&, const Viewport&) = default;
};

// GlRenderer draws with the GPU; CountingRenderer, for tests, only counts.
class Renderer {
 public:
  virtual ~Renderer() = default;
  // How many textures a batch should name at most: software drawing is faster with fewer.
  int slots = texturesPerBatch;
  int restored = 0;  // how often `restore` was called: textures that were filled before are blank

  // No pixels = all transparent, ready to be drawn into. Null when the size is out of range.
  virtual std::shared_ptr<Texture> texture(int width, int height, Texture::Kind, const void* pixels) = 0;
  // A texture with random content, to be shown once all its rows are filled.
  virtual std::shared_ptr<Texture> blank(int width, int height, Texture::Kind) = 0;
  virtual void fillRows(Texture&, int top, int rows, const void* pixels) = 0;
  void fill(Texture& texture, const void* pixels) { fillRows(texture, 0, texture.height, pixels); }
  // After a lost graphics context: everything is made anew, but textures are transparent until their owners
  // fill them or draw into them again.
  virtual void restore() = 0;
  virtual void draw(const Frame&, Texture& target) = 0;
  // Into the window, which `present` then shows. The frame's textures have to live until then.
  virtual void draw(const Frame&, const Viewport&) = 0;
  virtual void present() = 0;
  virtual std::vector<uint32_t> pixels(const Texture&) = 0;  // rows from the top, 0xAABBGGRR
  virtual std::vector<uint32_t> windowPixels(int& width, int& height) = 0;
};

}  // namespace platform
