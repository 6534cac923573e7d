#include "platform/assets/Picture.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "platform/assets/Atlas.h"
#include "platform/render/CountingRenderer.h"

namespace platform {
namespace {

Bytes tex(uint8_t kind, int width, int height, size_t pixelBytes) {
  Bytes file{'P', 'T', 'X', '1', kind, 0, 0, 0};
  for (int side : {width, height})
    for (int shift = 0; shift < 32; shift += 8) file.push_back(uint8_t(side >> shift));
  for (size_t i = 0; i < pixelBytes; ++i) file.push_back(uint8_t(i));
  return file;
}

TEST(Picture, ReadsTexturesAsTheyLie) {
  auto letters = readPicture(FileBytes(tex(1, 3, 2, 6)), "a.tex");
  ASSERT_TRUE(letters) << letters.error();
  EXPECT_EQ(letters->width, 3);
  EXPECT_EQ(letters->height, 2);
  EXPECT_EQ(letters->pixels[5], 2 + 5) << "a row tells what is different from the one above";
  EXPECT_EQ(letters->kind, Texture::Kind::distance);
}

TEST(Picture, PngGoesOutAndComesBackPremultiplied) {
  std::string path = testing::TempDir() + "/picture-test.png";
  const uint32_t pixels[] = {0xff102030, 0x80402010, 0, 0x01010101};
  ASSERT_TRUE(writePng(path, pixels, 2, 2));
  auto file = FileBytes::map(path);
  ASSERT_TRUE(file) << file.error();
  auto picture = readPicture(*file, path);
  std::filesystem::remove(path);
  ASSERT_TRUE(picture) << picture.error();
  auto back = reinterpret_cast<const uint32_t*>(picture->pixels.data());
  EXPECT_EQ(std::vector(back, back + 4), std::vector(pixels, pixels + 4));
  EXPECT_FALSE(writePng("/nowhere/a.png", pixels, 2, 2));
  EXPECT_FALSE(FileBytes::map("/nowhere/a.png"));
}

TEST(Picture, DamagedFilesGiveAnErrorThatNamesThem) {
  Bytes noPng{0x89, 'P', 'N', 'G', 13, 10, 26, 10, 0, 0};
  for (const Bytes& file :
       {Bytes{}, noPng, tex(1, 3, 2, 5), tex(1, 3, 2, 7), tex(1, 0, 2, 0), tex(2, 1, 1, 4),
        tex(1, 4097, 1, 4097), tex(1, -1, -1, 1), Bytes{'P', 'T', 'X', '1'}}) {
    auto picture = readPicture(FileBytes(file), "bad.tex");
    ASSERT_FALSE(picture);
    EXPECT_TRUE(picture.error().starts_with("bad.tex: ")) << picture.error();
  }
}

class AtlasTest : public testing::Test {
 protected:
  CountingRenderer renderer;
  std::shared_ptr<Texture> texture = renderer.texture(100, 50, Texture::Kind::colour, nullptr);
};

TEST_F(AtlasTest, CellsBecomeRegionsInUnits) {
  auto atlas = readAtlas(R"(<TextureAtlas imagePath="a.tex" scale="2">
    <SubTexture name="panels/ok" x="10" y="20" width="40" height="10"/>
    <SubTexture name="dust" x="0" y="0" width="20" height="20" frameX="-10" frameY="-4" frameWidth="60" frameHeight="30"/>
    <SubTexture name="odd" x="0" y="0" width="20" height="10" unitWidth="9" unitHeight="4.5"/>
    </TextureAtlas>)",
                         texture, "a.xml");
  ASSERT_TRUE(atlas) << atlas.error();
  const Region& whole = atlas->at("panels/ok");
  EXPECT_EQ(whole.uv, (Rect{0.1, 0.4, 0.4, 0.2}));
  EXPECT_EQ(whole.cell, (Rect{0, 0, 20, 5}));
  const Region& trimmed = atlas->at("dust");
  EXPECT_EQ(trimmed.width, 30);
  EXPECT_EQ(trimmed.cell, (Rect{5, 2, 10, 10}));
  EXPECT_EQ(atlas->at("odd").cell, (Rect{0, 0, 9, 4.5})) << "lies between two pixels";
}

TEST_F(AtlasTest, LettersAndTheirKerning) {
  auto font = readFont(R"(<font name="Round" size="64" lineHeight="72" base="56" spread="10" page="a.tex">
    <char id="65" x="1" y="2" width="30" height="40" xoffset="-9" yoffset="4" xadvance="44.5"/>
    <char id="0" x="0" y="0" width="5" height="5" xadvance="7"/>
    <kerning first="65" second="86" amount="-5.2"/></font>)",
                       Region(texture), "a.fnt");
  ASSERT_TRUE(font) << font.error();
  EXPECT_EQ(font->spread, 10);
  EXPECT_EQ(font->glyph('A')->advance, 44.5);
  EXPECT_EQ(font->glyph('?')->advance, 7) << "stands in for missing letters";
  EXPECT_FLOAT_EQ(float(font->kern('A', 'V')), -5.2f);
}

TEST_F(AtlasTest, RefusesWhatLeadsOutsideTheTexture) {
  for (const char* xml :
       {"", "<a", "<font/>", R"(<TextureAtlas scale="0"/>)",
        R"(<TextureAtlas><SubTexture name="a" x="90" width="11" height="1"/></TextureAtlas>)",
        R"(<TextureAtlas><SubTexture name="a" x="-1" width="9" height="1"/></TextureAtlas>)"}) {
    auto atlas = readAtlas(xml, texture, "bad.xml");
    ASSERT_FALSE(atlas) << xml;
    EXPECT_TRUE(atlas.error().starts_with("bad.xml: ")) << atlas.error();
  }
  EXPECT_FALSE(readFont(R"(<font size="9" lineHeight="9"><char id="1" x="99" width="9"/></font>)",
                        Region(texture), "f"));
}

}  // namespace
}  // namespace platform
