// 10,000 turning sprites: the display tree against SDL's own renderer, which has no tree. A driver that draws
// nothing leaves the CPU's part of a frame.
#include <SDL.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <vector>

#include "platform/Machine.h"
#include "platform/device/SdlWindow.h"
#include "platform/display/Engine.h"
#include "platform/display/Image.h"
#include "platform/render/GlRenderer.h"

using namespace platform;

namespace {

constexpr int sprites = 10000, frames = 300, rounds = 5;
constexpr int width = 1024, height = 768, side = 32;

// The fastest few frames, of the processor's time: other work on the machine then counts little.
template <class Frame>
double millisecondsAFrame(Frame frame) {
  constexpr int together = 10;
  double best = 1e9;
  for (int i = 0; i < frames; i += together) {
    std::clock_t start = std::clock();
    for (int k = 0; k < together; ++k) frame();
    best = std::min(best, double(std::clock() - start) * 1000 / CLOCKS_PER_SEC / together);
  }
  return best;
}

const std::vector<SDL_FPoint> places = [] {
  std::vector<SDL_FPoint> all;
  for (int i = 0; i < sprites; ++i) all.push_back({float(i * 7919 % width), float(i * 104729 % height)});
  return all;
}();

class Tree {
 public:
  Tree() : _window(std::move(*SdlWindow::open({.width = width, .height = height, .unseen = true}))) {
    _renderer = std::move(*GlRenderer::create(*_window));
    machine().window = _window.get();
    machine().renderer = _renderer.get();
    _stage = make<WindowStage>();
    _engine = make<Engine>(*_stage, _stage->viewport, [] { return make<Container>(); });
    _engine->start();
    _stage->frame(0);
    Region picture(_renderer->texture(side, side, Texture::Kind::colour, nullptr));
    for (SDL_FPoint place : places) {
      auto image = _images.emplace_back(_engine->root()->add(make<Image>(picture)));
      image->pivotX = image->pivotY = side / 2;
      image->x = place.x, image->y = place.y;
    }
  }
  double measure() {
    return millisecondsAFrame([this] {
      for (auto& image : _images) image->rotation += 0.01;
      _stage->draw();
    });
  }

 private:
  std::unique_ptr<SdlWindow> _window;
  std::unique_ptr<GlRenderer> _renderer;
  std::shared_ptr<WindowStage> _stage;
  std::shared_ptr<Engine> _engine;
  std::vector<std::shared_ptr<Image>> _images;
};

class Sdl {
 public:
  Sdl() {
    SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
    SDL_SetHint(SDL_HINT_RENDER_DRIVER, "opengles2");
    SDL_InitSubSystem(SDL_INIT_VIDEO);
    _window = SDL_CreateWindow("", 0, 0, width, height, SDL_WINDOW_OPENGL);
    _renderer = SDL_CreateRenderer(_window, -1, SDL_RENDERER_ACCELERATED);
    if (!_renderer) std::fprintf(stderr, "SDL: %s\n", SDL_GetError()), std::exit(1);
    _texture = SDL_CreateTexture(_renderer, SDL_PIXELFORMAT_ABGR8888, SDL_TEXTUREACCESS_STATIC, side, side);
    SDL_SetTextureBlendMode(_texture, SDL_BLENDMODE_BLEND);
  }
  ~Sdl() {
    SDL_DestroyRenderer(_renderer);
    SDL_DestroyWindow(_window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
  }
  double measure() {
    return millisecondsAFrame([this] {
      SDL_RenderClear(_renderer);
      _angle += 0.6;
      for (SDL_FPoint place : places) {
        SDL_FRect to{place.x, place.y, side, side};
        SDL_RenderCopyExF(_renderer, _texture, nullptr, &to, _angle, nullptr, SDL_FLIP_NONE);
      }
      SDL_RenderPresent(_renderer);
    });
  }

 private:
  SDL_Window* _window;
  SDL_Renderer* _renderer;
  SDL_Texture* _texture;
  double _angle = 0;
};

}  // namespace

int main() {
  setenv("GALLIUM_NOOP", "1", 1);
  setenv("LIBGL_ALWAYS_SOFTWARE", "1", 1);
  SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
  double tree = 1e9, sdl = 1e9;
  for (int round = 0; round < rounds; ++round) {
    tree = std::min(tree, Tree().measure());
    sdl = std::min(sdl, Sdl().measure());
  }
  std::printf("%d sprites, the display tree: %.3f ms a frame\n", sprites, tree);
  std::printf("%d sprites, SDL's renderer: %.3f ms a frame\n", sprites, sdl);
  std::printf("ratio: %.2f (at most 0.60)\n", tree / sdl);
}
