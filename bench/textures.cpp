// How long pictures take from the file to the texture. The largest texture is compared with only copying its
// bytes.
#include <algorithm>
#include <chrono>
#include <cstdio>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <random>

#include "platform/assets/Picture.h"
#include "platform/device/SdlWindow.h"
#include "platform/render/GlRenderer.h"

using namespace platform;

namespace {

template <class Work>
double fastest(Work work) {
  double best = 1e9;
  for (int round = 0; round < 20; ++round) {
    auto start = std::chrono::steady_clock::now();
    work();
    best = std::min(
        best, std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
  }
  return best;
}

std::string writeTexture(const std::string& folder, int side) {
  std::string path = folder + "/bench.tex";
  std::ofstream file(path, std::ios::binary);
  uint32_t header[] = {0x31585450, 0, uint32_t(side), uint32_t(side)};  // "PTX1", colour
  file.write(reinterpret_cast<const char*>(header), sizeof header);
  std::vector<uint32_t> row(size_t(side), 0xff336699);
  for (int y = 0; y < side; ++y) file.write(reinterpret_cast<const char*>(row.data()), side * 4);
  return path;
}

// Soft noise, so that it packs about as well as drawings do.
std::string writePicture(const std::string& folder, int side) {
  std::vector<uint32_t> pixels(size_t(side) * size_t(side));
  std::minstd_rand random;
  for (size_t i = 0; i < pixels.size(); ++i)
    pixels[i] = 0xff000000 | (i / 64 * 0x010203 & 0xf8f8f8) | (random() & 1);
  std::string path = folder + "/bench.png";
  writePng(path, pixels, side, side);
  return path;
}

}  // namespace

int main() {
  auto window = SdlWindow::open({.unseen = true});
  auto renderer = GlRenderer::create(**window);
  std::string folder = std::filesystem::temp_directory_path();
  std::string texture = writeTexture(folder, largestTexture), png = writePicture(folder, 1024);

  std::vector<uint8_t> copy(size_t(largestTexture) * largestTexture * 4 + 16);
  double reading = fastest([&] {
    std::ifstream(texture, std::ios::binary)
        .read(reinterpret_cast<char*>(copy.data()), std::streamsize(copy.size()));
  });
  // The driver's own work for an empty one is measured apart: a texture that is there already is filled.
  auto made = (*renderer)->texture(largestTexture, largestTexture, Texture::Kind::colour, nullptr);
  double loading = fastest([&] {
    Picture picture = *readPicture(*FileBytes::map(texture), texture);
    (*renderer)->fill(*made, picture.pixels.data());
  });
  double empty =
      fastest([&] { (*renderer)->texture(largestTexture, largestTexture, Texture::Kind::colour, nullptr); });
  double decoding = fastest([&] { readPicture(*FileBytes::map(png), png); });
  std::printf("4096 x 4096 .tex, only read: %.1f ms\n", reading);
  std::printf("4096 x 4096 .tex, from the file into the texture: %.1f ms\n", loading);
  std::printf("4096 x 4096, what the driver takes for an empty texture: %.1f ms\n", empty);
  std::printf("1024 x 1024 .png, decoded: %.1f ms\n", decoding);
  std::filesystem::remove(texture);
  std::filesystem::remove(png);
}
