#include "platform/assets/TextureFill.h"

#include <algorithm>

#include "platform/Machine.h"
#include "platform/device/Window.h"

namespace platform {

size_t pixelsAFrame() {
  constexpr double pixelsASecond = 500e6;
  return size_t(pixelsASecond / machine().window->frameRate);
}

Result<TextureFill> TextureFill::begin(Picture picture, std::string_view name,
                                       std::shared_ptr<Texture> into) {
  if (!into) into = machine().renderer->blank(picture.width, picture.height, picture.kind);
  if (!into) return Error{std::string(name) + ": too large for the graphics driver"};
  if (into->width != picture.width || into->height != picture.height || into->kind != picture.kind)
    return Error{std::string(name) + ": has changed since it was loaded"};
  TextureFill fill;
  fill._picture = std::move(picture);
  fill._texture = std::move(into);
  return fill;
}

size_t TextureFill::step(size_t most) {
  size_t row = _picture.pixels.size() / size_t(_picture.height);
  int rows = int(std::clamp(most / row, size_t(1), size_t(_picture.height - _row)));
  const uint8_t* from = _picture.pixels.data() + size_t(_row) * row;
  machine().renderer->fillRows(*_texture, _row, rows, from);
  _row += rows;
  return size_t(rows) * row;
}

}  // namespace platform
