#include "platform/assets/TextureFill.h"

#include <algorithm>

#include "platform/Machine.h"
#include "platform/assets/RowsFill.h"
#include "platform/device/Window.h"

namespace platform {

size_t pixelsAFrame() {
  constexpr double pixelsASecond = 500e6;
  return size_t(pixelsASecond / machine().window->frameRate);
}

Result<void> TextureFill::makeTexture(int width, int height, Texture::Kind kind) {
  if (!_texture) _texture = machine().renderer->blank(width, height, kind);
  if (!_texture) return wrong("too large for the graphics driver");
  if (_texture->width != width || _texture->height != height || _texture->kind != kind)
    return wrong("has changed since it was loaded");
  return {};
}

Result<size_t> RowsFill::step(size_t most) {
  if (!_picture.height) return read();
  size_t row = _picture.pixels.size() / size_t(_picture.height);
  int rows = int(std::clamp(most / row, size_t(1), size_t(_picture.height - _row)));
  machine().renderer->fillRows(*_texture, _row, rows, &_picture.pixels[size_t(_row) * row]);
  _row += rows;
  _done = _row == _picture.height;
  return size_t(rows) * row;
}

Result<size_t> RowsFill::read() {
  auto picture = readPicture(_file, _name);
  if (!picture) return Error{picture.error()};
  _picture = std::move(*picture);
  if (auto made = makeTexture(_picture.width, _picture.height, _picture.kind); !made)
    return Error{made.error()};
  constexpr size_t decodingCost = 4;  // of a byte, compared with copying it to the GPU
  return _picture.pixels.size() * decodingCost;
}

Result<std::shared_ptr<Texture>> loadTexture(const FileBytes& file, std::string_view name) {
  for (RowsFill fill(file, name, nullptr);;) {
    if (auto step = fill.step(~size_t(0)); !step) return Error{step.error()};
    if (fill.done()) return fill.texture();
  }
}

}  // namespace platform
