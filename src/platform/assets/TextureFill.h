#pragma once

#include "platform/assets/Picture.h"

namespace platform {

// How many bytes of pixels may go to the GPU in one frame: a calm screen's frames have twice the time.
// Unpacking and decoding them takes longer.
size_t pixelsAFrame();
inline constexpr size_t decodingCost = 4;

// Brings a picture onto its texture some rows at a time, so that no frame waits for it.
class TextureFill {
 public:
  // Into a new texture, or into one that has lost its pixels.
  static Result<TextureFill> begin(Picture picture, std::string_view name,
                                   std::shared_ptr<Texture> into = nullptr);

  size_t step(size_t most);  // the number of bytes that it brought
  size_t size() const { return _picture.pixels.size(); }
  bool done() const { return _row == _picture.height; }
  const std::shared_ptr<Texture>& texture() const { return _texture; }

 private:
  Picture _picture;
  std::shared_ptr<Texture> _texture;
  int _row = 0;
};

}  // namespace platform
