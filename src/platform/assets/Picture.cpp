#include "platform/assets/Picture.h"

#include <algorithm>

#include "platform/assets/Pixels.h"

#define STB_IMAGE_WRITE_IMPLEMENTATION
#define STB_IMAGE_WRITE_STATIC
#include <stb/stb_image_write.h>

namespace platform {
namespace {

constexpr size_t texHeader = 16;

Error wrong(std::string_view name, std::string_view what) {
  return Error{std::string(name) + ": " + std::string(what)};
}

bool sizeFits(int width, int height) {
  return width >= 1 && height >= 1 && width <= largestTexture && height <= largestTexture;
}

int number(const uint8_t* at) { return int(at[0] | at[1] << 8 | at[2] << 16 | uint32_t(at[3]) << 24); }

Result<Picture> readTex(const FileBytes& file, std::string_view name) {
  const uint8_t* start = file.bytes.data();
  if (file.bytes.size() < texHeader || start[4] != 1) return wrong(name, "not a texture of a known kind");
  Picture picture{number(start + 8), number(start + 12), Texture::Kind::distance};
  if (!sizeFits(picture.width, picture.height)) return wrong(name, "a texture has 1 to 4096 pixels a side");
  if (file.bytes.size() - texHeader != size_t(picture.width) * size_t(picture.height))
    return wrong(name, "the texture's pixels aren't all there");
  Bytes pixels(file.bytes.begin() + texHeader, file.bytes.end());
  for (size_t at = size_t(picture.width); at < pixels.size(); ++at)
    pixels[at] = uint8_t(pixels[at] + pixels[at - size_t(picture.width)]);
  FileBytes held(std::move(pixels));
  picture.pixels = held.bytes;
  picture.owner = held.owner;
  return picture;
}

uint8_t times(int colour, int alpha) { return uint8_t((colour * alpha + 127) / 255); }

void premultiply(uint8_t* pixel, size_t count) {
  for (uint8_t* end = pixel + count * 4; pixel != end; pixel += 4)
    if (int alpha = pixel[3]; alpha != 255)
      for (int i = 0; i < 3; ++i) pixel[i] = times(pixel[i], alpha);
}

Result<Picture> decode(const FileBytes& file, std::string_view name) {
  bool isPng = file.text().starts_with("\x89PNG"), isJpg = file.text().starts_with("\xFF\xD8");
  if (!isPng && !isJpg) return wrong(name, "neither a texture nor a png or jpg picture");
  Result<Pixels> pixels = isPng ? decodePng(file.bytes) : decodeJpg(file.bytes);
  if (!pixels) return wrong(name, "damaged picture: " + pixels.error());
  if (isPng) premultiply(pixels->bytes.data(), pixels->bytes.size() / 4);
  FileBytes held(std::move(pixels->bytes));
  return Picture{pixels->width, pixels->height, Texture::Kind::colour, held.bytes, held.owner};
}

}  // namespace

Result<Picture> readPicture(const FileBytes& file, std::string_view name) {
  return file.text().starts_with("PTX1") ? readTex(file, name) : decode(file, name);
}

Result<void> writePng(const std::string& path, std::span<const uint32_t> pixels, int width, int height) {
  std::vector<uint8_t> straight(pixels.size() * 4);
  for (size_t i = 0; i < pixels.size(); ++i) {
    uint32_t alpha = pixels[i] >> 24;
    for (size_t part = 0; part < 3 && alpha; ++part)
      straight[i * 4 + part] =
          uint8_t(std::min(255u, ((pixels[i] >> part * 8 & 255) * 255 + alpha / 2) / alpha));
    straight[i * 4 + 3] = uint8_t(alpha);
  }
  if (!stbi_write_png(path.c_str(), width, height, 4, straight.data(), width * 4))
    return Error{path + ": can't be written"};
  return {};
}

}  // namespace platform
