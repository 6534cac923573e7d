#pragma once

#include <memory>
#include <string>

#include "platform/assets/FileBytes.h"
#include "platform/render/Renderer.h"

namespace platform {

// How many bytes of pixels may go to the GPU in one frame.
size_t pixelsAFrame();

// Brings a picture from its file onto its texture, a part at a time, so that no frame waits for it. It goes
// into a new texture, or into one that has lost its pixels.
class TextureFill {
 public:
  using Ptr = std::unique_ptr<TextureFill>;
  // Off in tests, which see no pictures: atlases then have their size, but stay blank.
  inline static bool unpacksAtlases = true;

  // `name` is for the error texts. In the page the browser unpacks the picture.
  static Ptr begin(FileBytes file, std::string_view name, std::shared_ptr<Texture> into = nullptr);

  virtual ~TextureFill() = default;
  TextureFill(const TextureFill&) = delete;
  TextureFill& operator=(const TextureFill&) = delete;

  // Works about as long as it takes to copy `most` bytes to the GPU, and says how many bytes that was: 0
  // while the browser is still unpacking the picture.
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

// Does all at once, for small pictures.
Result<std::shared_ptr<Texture>> loadTexture(const FileBytes& file, std::string_view name);

}  // namespace platform
