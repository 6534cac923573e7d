#include "platform/render/GlRenderer.h"

#include <gtest/gtest.h>

#include "platform/Machine.h"
#include "platform/device/SdlWindow.h"
#include "platform/display/Box.h"
#include "platform/display/Canvas.h"
#include "platform/display/Container.h"

namespace platform {
namespace {

constexpr uint32_t white = 0xffffffff, red = 0xff0000ff, green = 0xff00ff00, blue = 0xffff0000, clear = 0;

class GlRendererTest : public testing::Test {
 protected:
  GlRendererTest() {
    auto opened = SdlWindow::open({.width = 8, .height = 4, .unseen = true});
    EXPECT_TRUE(opened) << opened.error();
    window = std::move(*opened);
    auto made = GlRenderer::create(*window, {.slots = 2});
    EXPECT_TRUE(made) << made.error();
    renderer = std::move(*made);
  }

  static Quad quad(float x, float y, float width, float height, uint32_t colour = white) {
    return {x, y, width, 0, 0, height, {0, 0, 65535, 0, 0, 65535}, colour, 0, 0, 0};
  }
  // One batch over a background, into a texture of 8 x 4.
  std::vector<uint32_t> drawn(std::vector<Quad> quads, uint32_t background = clear, Batch batch = {},
                              std::vector<Style> styles = {{}}) {
    auto target = renderer->texture(8, 4, Texture::Kind::colour, nullptr);
    batch.count = uint32_t(quads.size());
    renderer->draw({quads, {&batch, 1}, styles, 8, 4, background}, *target);
    return renderer->pixels(*target);
  }
  std::vector<uint32_t> shown() {
    renderer->present();
    int width = 0, height = 0;
    return renderer->windowPixels(width, height);
  }

  std::unique_ptr<SdlWindow> window;
  std::unique_ptr<GlRenderer> renderer;
};

TEST_F(GlRendererTest, PlacesQuadsAndPictures) {
  const uint32_t pixels[] = {red, green, blue, white};  // rows from the top
  auto texture = renderer->texture(2, 2, Texture::Kind::colour, pixels);
  Batch batch{.textures = {nullptr, texture.get()}};
  Quad picture = quad(4, 0, 4, 4);
  picture.slot = 1;
  Quad half = quad(0, 0, 4, 4, red);
  half.flags = Quad::triangle;
  auto result = drawn({half, picture}, blue, batch);
  EXPECT_EQ(result[0], red);           // the triangle's corner
  EXPECT_EQ(result[3 + 3 * 8], blue);  // and what lies across it
  EXPECT_EQ(result[4], red);           // the picture, upright
  EXPECT_EQ(result[7], green);
  EXPECT_EQ(result[4 + 3 * 8], blue);
  EXPECT_EQ(result[7 + 3 * 8], white);
  // What was drawn into a texture is a picture like any other.
  auto copy = renderer->texture(8, 4, Texture::Kind::colour, result.data());
  EXPECT_EQ(drawn({quad(0, 0, 8, 4)}, clear, {.textures = {copy.get()}}), result);
}

TEST_F(GlRendererTest, Blends) {
  struct Case {
    const char* name;
    uint32_t under, over;
    Blend blend;
    uint8_t flags;
    uint32_t result;
  };
  const Case cases[] = {
      {"normal, half", 0xff0000ff, 0x80800000, Blend::normal, 0, 0xff80007f},
      {"added", 0xff000080, 0x40000040, Blend::normal, Quad::additive, 0xff0000c0},
      {"added, as a batch", 0xff000080, 0x00000040, Blend::add, 0, 0xff0000c0},
      {"screen", 0xff000080, 0xff000080, Blend::screen, 0, 0xff0000c0},
      {"erase, half", 0xff0000ff, 0x80000000, Blend::erase, 0, 0x7f00007f},
  };
  for (const Case& c : cases) {
    Quad over = quad(0, 0, 8, 4, c.over);
    over.flags = c.flags;
    EXPECT_EQ(drawn({over}, c.under, {.blend = c.blend})[9], c.result) << c.name;
  }
}

TEST_F(GlRendererTest, ChangesColoursAndCutsLetters) {
  Style grey{.matrix = {0, 0.5, 0, 0, 0, 0.5, 0, 0, 0, 0.5, 0, 0.25}};
  Quad filtered = quad(0, 0, 8, 4, 0x80008000);  // half a green
  filtered.style = 1;
  EXPECT_EQ(drawn({filtered}, clear, {}, {{}, grey})[0], 0x80604040);

  const uint8_t distances[] = {0, 100, 160, 255};
  auto page = renderer->texture(4, 1, Texture::Kind::distance, distances);
  Quad letter = quad(0, 0, 8, 4, green);
  letter.flags = Quad::glyph;
  letter.style = 1;
  auto cover = [&](Style style) {
    auto row = drawn({letter}, clear, {.textures = {page.get()}}, {{}, style});
    return std::vector<uint32_t>{row[0], row[3], row[7]};
  };
  EXPECT_EQ(cover({.text = {0.5, 0, 100, 0}}), (std::vector{clear, clear, green}));
  EXPECT_EQ(cover({.text = {0.2, 0, 100, 0}}), (std::vector{clear, green, green})) << "fatter";
  uint32_t soft = cover({.text = {0.4, 4, 4, 0}})[1];
  EXPECT_TRUE(soft > 0x20002000 && soft < 0xe000e000) << "a soft edge: " << std::hex << soft;
}

TEST_F(GlRendererTest, ShowsFramesInTheWindowAndAfterALostContext) {
  auto texture = renderer->texture(1, 1, Texture::Kind::colour, &red);
  std::vector<Quad> quads{quad(0, 0, 1, 1)};
  Batch batch{.count = 1, .textures = {texture.get()}};
  auto draw = [&] {
    Frame frame{quads, {&batch, 1}, {}, 2, 2, green};
    renderer->draw({.background = blue}, {0, 0, 8, 4});
    renderer->draw(frame, {4, 0, 4, 4});
    return shown();
  };
  auto first = draw();
  EXPECT_EQ(first[0], blue);
  EXPECT_EQ(first[4], red);
  EXPECT_EQ(first[7], green);
  EXPECT_EQ(draw(), first) << "nothing new";

  renderer->fill(*texture, &white);
  EXPECT_EQ(draw()[4], white) << "a texture changed, the quads didn't";
  renderer->restore();
  EXPECT_EQ(draw()[4], green) << "the texture is blank";
  renderer->fill(*texture, &red);
  EXPECT_EQ(draw(), first);
}

TEST_F(GlRendererTest, CanvasesKeepWhatIsDrawnAndLoseWhatIsErased) {
  machine().renderer = renderer.get();
  Canvas canvas(4, 2, 2);
  auto group = make<Container>(), all = make<Container>();
  group->x = 99;  // counts for nothing
  group->add(make<Box>(4, 2, 0x0000ff));
  group->add(all);
  all->add(make<Box>(1, 1, 0xff0000))->x = 1;
  canvas.draw(*group);
  canvas.draw(*make<Box>(2, 1), {1, 0, 0, 1, 2, 1}, Blend::erase);
  auto pixels = renderer->pixels(*canvas.region().texture);
  auto row = [&](int y) { return std::vector(pixels.begin() + y * 8, pixels.begin() + y * 8 + 8); };
  EXPECT_EQ(row(0), (std::vector{blue, blue, red, red, blue, blue, blue, blue}));
  EXPECT_EQ(row(3), (std::vector{blue, blue, blue, blue, clear, clear, clear, clear}));
  canvas.clear();
  EXPECT_EQ(renderer->pixels(*canvas.region().texture)[0], clear);
  machine().renderer = nullptr;
}

TEST_F(GlRendererTest, RefusesSizesOutOfRange) {
  EXPECT_FALSE(renderer->texture(0, 4, Texture::Kind::colour, nullptr));
  EXPECT_FALSE(renderer->texture(4, largestTexture + 1, Texture::Kind::colour, nullptr));
}

}  // namespace
}  // namespace platform
