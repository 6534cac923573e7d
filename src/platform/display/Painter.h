#pragma once

#include <array>
#include <span>
#include <vector>

#include "platform/base/Geometry.h"
#include "platform/render/Renderer.h"

namespace platform {

// Red, green and blue (0 to 1) become what the three rows say: factors of the three, and a part added.
using ColourMatrix = std::array<float, 12>;
inline constexpr ColourMatrix noColourChange{1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0};
ColourMatrix operator*(const ColourMatrix& outer, const ColourMatrix& inner);  // first the inner one

using Polygon = std::vector<Point>;  // convex

// Turns a walk through the display tree into a frame: quads, gathered into as few batches as their textures
// allow. What is cut off by clips and masks is cut here, so that a cut ends no batch.
class Painter {
 public:
  explicit Painter(Renderer& renderer) : _renderer(renderer) {}

  // The target's size in its own units; see `Frame` for the rest.
  void begin(double width, double height, uint32_t background = 0, bool keep = false);
  Frame finish();

  struct Ink {
    const Texture* texture = nullptr;  // none = plain white
    uint32_t tint = 0xffffff;          // 0xRRGGBB
    double alpha = 1;
    uint32_t letters = 0;  // how distances become letters: from `letters`
  };
  // A box in a node's own units, through the node's matrix, filled with a piece of the texture (0 to 1).
  void box(const Matrix& matrix, const Rect& box, const Rect& uv, const Ink& ink);
  // In the target's units.
  void triangle(const std::array<Point, 3>& corners, const std::array<Point, 3>& uv, const Ink& ink);

  // For the ink of letters that lie on a page of distances; see Style::text.
  uint32_t letters(const std::array<float, 4>& text);

  // Counts for all that is drawn until it is set back.
  Blend blend = Blend::normal;

  // Shows only what lies in one of the pieces, and in the clips that were pushed before.
  void pushClip(const Matrix& matrix, std::span<const Polygon> pieces);
  void popClip() { _clips.pop_back(); }
  void pushColours(const ColourMatrix& matrix);  // applied first, then those pushed earlier
  void popColours() { _colours.pop_back(); }

  // The target's rectangle that can be seen here; what lies outside needn't be drawn.
  const Rect& seen() const { return _clips.back().bounds; }
  Renderer& renderer() { return _renderer; }

 private:
  struct Clip {
    std::vector<Polygon> pieces;
    Rect bounds;
    bool rectangle = true;  // the one piece is its bounds
  };
  struct Vertex {
    Point at, uv;
  };

  uint8_t slot(const Texture* texture, uint32_t styles);
  uint32_t style(const Style& wanted);
  Quad& next(const Ink& ink, uint8_t flags);
  void emit(const Vertex& corner, const Vertex& a, const Vertex& b, const Ink& ink, uint8_t flags);
  void cutBox(const Matrix& matrix, const Rect& box, const Rect& uv, const Ink& ink);
  void cut(std::span<const Vertex> shape, const Ink& ink);

  Renderer& _renderer;
  std::vector<Quad> _quads;  // the first `_count` are this frame's
  size_t _count = 0, _room = 0;
  std::vector<Batch> _batches;
  std::vector<Style> _styles;
  std::vector<Clip> _clips;
  struct Colours {
    ColourMatrix matrix;
    uint32_t style;
  };
  std::vector<Colours> _colours;
  int _slots = 0;                         // textures named by the last batch
  const Texture* _lastTexture = nullptr;  // most pictures follow one of the same texture
  Blend _lastBlend = Blend::normal;
  uint32_t _lastStyles = 0;  // the group of styles
  uint8_t _lastSlot = 0;
  double _width = 0, _height = 0;
  uint32_t _background = 0;
  bool _keep = false;
};

}  // namespace platform
