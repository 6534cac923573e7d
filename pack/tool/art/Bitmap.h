#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace game {

struct Color {
  uint8_t r = 0, g = 0, b = 0, a = 0;
  friend bool operator==(Color, Color) = default;
};

struct Size {
  int width = 0, height = 0;
  bool none() const { return width == 0; }
  friend bool operator==(Size, Size) = default;
};

// Premultiplied colours, rows from the top.
struct Bitmap {
  Size size;
  std::vector<Color> pixels;

  Bitmap() = default;
  explicit Bitmap(Size size)
      : size(size), pixels(static_cast<size_t>(size.width) * static_cast<size_t>(size.height)) {}
  Color& at(int x, int y) { return pixels[static_cast<size_t>(y) * static_cast<size_t>(size.width) + x]; }
  Color at(int x, int y) const { return const_cast<Bitmap*>(this)->at(x, y); }
};

struct Box {
  int x = 0, y = 0, width = 0, height = 0;
};

// What can be seen, with one clear pixel around it where the picture has room.
Box visiblePart(const Bitmap& bitmap);

void turnHue(Bitmap& bitmap, double degrees);

std::string asWebp(const Bitmap& bitmap, int quality = 90);  // edges stay exact from 90 on
std::string asPng(const Bitmap& bitmap);
std::string asJpeg(const Bitmap& bitmap);

}  // namespace game
