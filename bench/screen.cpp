// A screen like the game's, without a window: a board of pieces, bars with texts, a panel above, 80
// movements.
#include <algorithm>
#include <cstdio>
#include <ctime>

#include "platform/Machine.h"
#include "platform/display/Engine.h"
#include "platform/display/Image.h"
#include "platform/display/Sliced.h"
#include "platform/render/CountingRenderer.h"

using namespace platform;

namespace {

CountingRenderer renderer;

Region picture(double side) {
  return Region(renderer.texture(int(side), int(side), Texture::Kind::colour, nullptr));
}

// Letters of one size, on a page of distances.
std::shared_ptr<Font> font() {
  auto made = std::make_shared<Font>();
  made->name = "plain";
  made->size = 40, made->lineHeight = 48, made->base = 36, made->spread = 6;
  made->page = Region(renderer.texture(1024, 1024, Texture::Kind::distance, nullptr));
  for (uint32_t sign = 0; sign < 128; ++sign) made->glyphs[sign] = {0, 0, 30, 40, 0, 0, 24};
  return made;
}

void addBoard(Container& root, const Region& cell, const Region& piece) {
  for (int i = 0; i < 81; ++i) {
    auto slot = root.add(make<Container>());
    slot->x = i % 9 * 84, slot->y = 150 + i / 9 * 84;
    slot->add(make<Image>(cell));
    auto gem = slot->add(make<Container>());
    for (int layer = 0; layer < 3; ++layer) {
      auto image = gem->add(make<Image>(piece));
      image->x = image->pivotX = 38, image->y = image->pivotY = 38;
      TweenOptions swing{.delay = i * 0.01, .repeat = -1, .yoyo = true};
      if (layer == 0 && i < 80)
        machine().tweens.to(*image, 0.6, {{&image->rotation, 0.3}, {&image->y, 30}}, swing);
    }
  }
}

void addPanel(Container& root, const Region& back) {
  auto panel = root.add(make<Container>());
  panel->add(make<NineSlice>(back, Rect{30, 30, 40, 40}))->width(600);
  TextFormat format{.font = "plain", .size = 30, .effects = {{.blur = 3, .strength = 4}}};
  for (int i = 0; i < 24; ++i) panel->add(make<TextField>(300, 40, "Collect 24 berries", format))->y = i * 30;
}

}  // namespace

int main() {
  Window window;
  machine().window = &window;
  machine().renderer = &renderer;
  machine().fonts.add(font());
  auto stage = make<WindowStage>();
  auto engine = make<Engine>(*stage, stage->viewport, [] { return make<Container>(); });
  engine->start();
  stage->frame(0);
  addBoard(*engine->root(), picture(84), picture(76));
  addPanel(*engine->root(), picture(100));

  constexpr int together = 100;
  double best = 1e9;
  for (int round = 0; round < 100; ++round) {
    std::clock_t start = std::clock();
    for (int i = 0; i < together; ++i) {
      stage->frame(1 / 60.0);
      stage->draw();
    }
    best = std::min(best, double(std::clock() - start) * 1000 / CLOCKS_PER_SEC / together);
  }
  std::printf("a screen of %d objects, %zu quads, %zu batches: %.4f ms a frame (at most 0.02)\n",
              Owner::living(), renderer.quads.size(), renderer.batches.size(), best);
}
