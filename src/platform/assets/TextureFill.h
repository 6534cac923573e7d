#pragma once

#include <memory>
#include <string>

#include "platform/assets/FileBytes.h"
#include "platform/render/Renderer.h"

namespace platform {

// How many bytes of pixels may go to the GPU in one frame: a calm screen's frames have twice the time.
// Unpacking and decoding them takes longer.
size_t pixelsAFrame();
inline constexpr size_t decodingCost = 4;

// Brings a picture from its file onto its texture, a part at a time, so that no frame waits for it. It goes
// into a new texture, or into one that has lost its pixels.
class TextureFill {
 public:
  using Ptr = std::unique_ptr<TextureFill>;
  // Off where nobody will see them, as in tests: atlases then only take their place.
  inline static bool unpacksAtlases = true;

  // `name` is for the error texts. In the page the browser unpacks the picture.
  static Ptr begin(FileBytes file, std::string_view name, std::shared_ptr<Texture> into = nullptr);

  virtual ~TextureFill() = default;
  TextureFill(const TextureFill&) = delete;
  TextureFill& operator=(const TextureFill&) = delete;

  // Does about as much as `most` bytes take that are only copied, and tells how much that was: nothing while
  // others are at work.
  virtual Result<size_t> step(size_t most) = 0;
  bool done() const { return _done; }
  const std::shared_ptr<Texture>& texture() const { return _texture; }  // there when it's done

 protected:
  TextureFill(std::string_view name, std::shared_ptr<Texture> into)
      : _name(name), _texture(std::move(into)) {}
  Result<void> makeTexture(int width, int height, Texture::Kind kind = Texture::Kind::colour);
  Error wrong(std::string_view what) const { return Error{_name + ": " + std::string(what)}; }

  std::string _name;
  std::shared_ptr<Texture> _texture;
  bool _done = false;
};

// The same at once, for small pictures.
Result<std::shared_ptr<Texture>> loadTexture(const FileBytes& file, std::string_view name);

}  // namespace platform
