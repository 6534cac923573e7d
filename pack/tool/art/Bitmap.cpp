#include "pack/tool/art/Bitmap.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdio>

#include <webp/encode.h>

#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wmissing-field-initializers"
#define STB_IMAGE_WRITE_IMPLEMENTATION
#define STB_IMAGE_WRITE_STATIC
#include <stb/stb_image_write.h>
#pragma GCC diagnostic pop

namespace game {
namespace {

void append(void* out, void* data, int size) {
  static_cast<std::string*>(out)->append(static_cast<char*>(data), static_cast<size_t>(size));
}

uint8_t divide(int colour, int alpha) {
  return alpha == 0 ? 0 : static_cast<uint8_t>(std::min(255, (colour * 255 + alpha / 2) / alpha));
}

std::vector<Color> withoutAlphaInColours(const Bitmap& bitmap) {
  std::vector<Color> pixels = bitmap.pixels;
  for (Color& c : pixels) c = {divide(c.r, c.a), divide(c.g, c.a), divide(c.b, c.a), c.a};
  return pixels;
}

}  // namespace

Box visiblePart(const Bitmap& bitmap) {
  auto [width, height] = bitmap.size;
  int left = width, right = -1, top = height, bottom = -1;
  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x) {
      if (bitmap.at(x, y).a == 0) continue;
      left = std::min(left, x), right = std::max(right, x);
      top = std::min(top, y), bottom = y;
    }
  }
  if (right < 0) return {0, 0, 1, 1};
  left = std::max(0, left - 1), top = std::max(0, top - 1);
  right = std::min(width - 1, right + 1), bottom = std::min(height - 1, bottom + 1);
  return {left, top, right - left + 1, bottom - top + 1};
}

void turnHue(Bitmap& bitmap, double degrees) {
  double c = std::cos(degrees * M_PI / 180), s = std::sin(degrees * M_PI / 180);
  double third = (1 - c) / 3, side = std::sqrt(1. / 3) * s;
  double same = c + third, next = third - side, last = third + side;
  for (Color& p : bitmap.pixels) {
    auto mix = [&](double a, double b, double d) {
      return static_cast<uint8_t>(std::clamp(same * a + next * b + last * d + .5, 0., double(p.a)));
    };
    p = {mix(p.r, p.g, p.b), mix(p.g, p.b, p.r), mix(p.b, p.r, p.g), p.a};
  }
}

std::string asWebp(const Bitmap& bitmap, int quality) {
  WebPConfig config;
  WebPConfigInit(&config);
  config.quality = float(quality);
  if (quality < 90) config.alpha_quality = quality;
  config.use_sharp_yuv = 1;  // thin lines in colour stay clear
  WebPPicture picture;
  WebPPictureInit(&picture);
  picture.use_argb = 1;
  picture.width = bitmap.size.width, picture.height = bitmap.size.height;
  std::string bytes;
  picture.custom_ptr = &bytes;
  picture.writer = [](const uint8_t* data, size_t size, const WebPPicture* to) {
    static_cast<std::string*>(to->custom_ptr)->append(reinterpret_cast<const char*>(data), size);
    return 1;
  };
  auto pixels = withoutAlphaInColours(bitmap);
  WebPPictureImportRGBA(&picture, reinterpret_cast<const uint8_t*>(pixels.data()), picture.width * 4);
  WebPEncode(&config, &picture);
  WebPPictureFree(&picture);
  return bytes;
}

std::string asPng(const Bitmap& bitmap) {
  std::string bytes;
  auto [width, height] = bitmap.size;
  stbi_write_png_to_func(append, &bytes, width, height, 4, withoutAlphaInColours(bitmap).data(), width * 4);
  return bytes;
}

std::string asJpeg(const Bitmap& bitmap) {
  std::string bytes;
  stbi_write_jpg_to_func(append, &bytes, bitmap.size.width, bitmap.size.height, 4, bitmap.pixels.data(), 88);
  return bytes;
}

}  // namespace game
