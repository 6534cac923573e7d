#include <webp/decode.h>

#include <algorithm>

#include "platform/Machine.h"
#include "platform/assets/RowsFill.h"

namespace platform {
namespace {

// The decoder gets the file in parts, and gives rows as soon as it has them.
class WebpFill : public TextureFill {
 public:
  WebpFill(FileBytes file, std::string_view name, std::shared_ptr<Texture> into)
      : TextureFill(name, std::move(into)), _file(std::move(file)) {}
  ~WebpFill() override { WebPIDelete(_decoder); }

  Result<size_t> step(size_t most) override {
    constexpr size_t cost = 10;    // of unpacking a byte, compared with copying it to the GPU
    constexpr size_t part = 4096;  // bytes of the file in one go
    if (!_decoder)
      if (auto begun = begin(); !begun) return Error{begun.error()};
    int ready = _filled;
    if (!unpacksAtlases) ready = _texture->height;
    while (size_t(ready - _filled) * _row * cost < most && ready < _texture->height) {
      if (_given == _file.bytes.size()) return wrong("the picture isn't all there");
      _given = std::min(_given + part, _file.bytes.size());
      VP8StatusCode status = WebPIUpdate(_decoder, _file.bytes.data(), _given);
      if (status != VP8_STATUS_OK && status != VP8_STATUS_SUSPENDED) return wrong("damaged picture");
      WebPIDecGetRGB(_decoder, &ready, nullptr, nullptr, nullptr);
    }
    machine().renderer->fillRows(*_texture, _filled, ready - _filled, &_pixels[size_t(_filled) * _row]);
    size_t bytes = size_t(ready - _filled) * _row;
    _filled = ready;
    _done = ready == _texture->height;
    return bytes * cost;
  }

 private:
  Result<void> begin() {
    int width = 0, height = 0;
    if (!WebPGetInfo(_file.bytes.data(), _file.bytes.size(), &width, &height))
      return wrong("damaged picture");
    if (std::max(width, height) > largestTexture) return wrong("a picture has 1 to 4096 pixels a side");
    if (auto made = makeTexture(width, height); !made) return made;
    _row = size_t(width) * 4;
    _pixels = std::make_unique_for_overwrite<uint8_t[]>(_row * size_t(height));
    WebPInitDecBuffer(&_output);
    _output.colorspace = MODE_rgbA;  // premultiplied
    _output.is_external_memory = 1;
    _output.u.RGBA = {_pixels.get(), int(_row), _row * size_t(height)};
    _decoder = WebPINewDecoder(&_output);
    return {};
  }

  FileBytes _file;
  std::unique_ptr<uint8_t[]> _pixels;
  WebPDecBuffer _output{};
  WebPIDecoder* _decoder = nullptr;
  size_t _row = 0, _given = 0;
  int _filled = 0;
};

}  // namespace

TextureFill::Ptr TextureFill::begin(FileBytes file, std::string_view name, std::shared_ptr<Texture> into) {
  if (file.text().starts_with("RIFF"))
    return std::make_unique<WebpFill>(std::move(file), name, std::move(into));
  return std::make_unique<RowsFill>(std::move(file), name, std::move(into));
}

}  // namespace platform
