// How long pictures take from the file to the texture: the largest atlas, as the game brings it, a part a
// frame.
#include <algorithm>
#include <chrono>
#include <cstdio>
#include <filesystem>

#include "platform/Machine.h"
#include "platform/assets/TextureFill.h"
#include "platform/device/SdlWindow.h"
#include "platform/render/GlRenderer.h"

using namespace platform;

int main() {
  std::filesystem::current_path(std::filesystem::canonical("/proc/self/exe").parent_path().parent_path());
  auto window = SdlWindow::open({.unseen = true});
  auto renderer = GlRenderer::create(**window);
  machine().window = window->get();
  machine().renderer = renderer->get();
  auto file = FileBytes::map("assets/graphics/mobile/firstGame.webp");
  if (!file) return std::puts(file.error().c_str()), 1;

  double best = 1e9, longest = 1e9;
  for (int round = 0; round < 10; ++round) {
    double all = 0, most = 0;
    for (auto fill = TextureFill::begin(*file, "firstGame"); !fill->done();) {
      auto start = std::chrono::steady_clock::now();
      if (auto step = fill->step(pixelsAFrame()); !step) return std::puts(step.error().c_str()), 1;
      std::chrono::duration<double, std::milli> took = std::chrono::steady_clock::now() - start;
      all += took.count(), most = std::max(most, took.count());
    }
    best = std::min(best, all), longest = std::min(longest, most);
  }
  std::printf("the largest atlas: %.0f ms, at most %.1f in a frame (at most 8)\n", best, longest);
}
