#include <GLES3/gl3.h>
#include <emscripten.h>

#include "platform/assets/RowsFill.h"
#include "platform/render/GlTexture.h"

// The browser unpacks pictures beside the game. In `Module.pictures` a picture is null until it is unpacked,
// and false when it can't be.
// clang-format off
EM_JS(int, unpackPageFill, (const uint8_t* data, int size), {
  const pictures = Module.pictures = Module.pictures || new Map();
  const id = Module.lastPicture = (Module.lastPicture || 0) + 1;
  pictures.set(id, null);
  createImageBitmap(new Blob([HEAPU8.slice(data, data + size)]), {premultiplyAlpha: "premultiply", colorSpaceConversion: "none"})
    .catch(() => false)
    .then((picture) => pictures.has(id) ? pictures.set(id, picture) : picture && picture.close());
  return id;
});

// The picture's width, and its height in `height`. 0 until it is unpacked, -1 when it can't be.
EM_JS(int, pagePictureSize, (int id, int* height), {
  const picture = Module.pictures.get(id);
  if (!picture) return picture === null ? 0 : -1;
  HEAP32[height >> 2] = picture.height;
  return picture.width;
});

EM_JS(void, fillFromPageFill, (int id), {
  GLctx.texSubImage2D(GLctx.TEXTURE_2D, 0, 0, 0, GLctx.RGBA, GLctx.UNSIGNED_BYTE, Module.pictures.get(id));
});

EM_JS(void, dropPageFill, (int id), {
  const picture = Module.pictures.get(id);
  if (picture) picture.close();
  Module.pictures.delete(id);
});
// clang-format on

namespace platform {
namespace {

class PageFill : public TextureFill {
 public:
  PageFill(const FileBytes& file, std::string_view name, std::shared_ptr<Texture> into)
      : TextureFill(name, std::move(into)), _id(unpackPageFill(file.bytes.data(), int(file.bytes.size()))) {}
  ~PageFill() override { dropPageFill(_id); }

  Result<size_t> step(size_t) override {
    int height = 0, width = pagePictureSize(_id, &height);
    if (!width) return size_t(0);
    if (width < 0) return wrong("the browser can't read this picture");
    if (auto made = makeTexture(width, height); !made) return Error{made.error()};
    glBindTexture(GL_TEXTURE_2D, static_cast<GlTexture&>(*_texture).name());
    fillFromPageFill(_id);
    _done = true;
    return size_t(width) * size_t(height) * 4;
  }

 private:
  int _id;
};

}  // namespace

TextureFill::Ptr TextureFill::begin(FileBytes file, std::string_view name, std::shared_ptr<Texture> into) {
  if (file.text().starts_with("PTX1"))
    return std::make_unique<RowsFill>(std::move(file), name, std::move(into));
  return std::make_unique<PageFill>(file, name, std::move(into));
}

}  // namespace platform
