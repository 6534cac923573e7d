// The pack tool as its users run it: on small packs made here, and the default pack as the game reads it.
#include <gtest/gtest.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <set>

#include "platform/Machine.h"
#include "platform/animation/SkeletonData.h"
#include "platform/assets/Atlas.h"
#include "platform/assets/Picture.h"
#include "platform/assets/TextureFill.h"
#include "platform/base/Json.h"
#include "platform/render/CountingRenderer.h"

namespace platform {
namespace {

using Path = std::filesystem::path;

constexpr const char* redSquare =
    R"svg(<svg width="10" height="10"><rect x="2" y="4" width="4" height="2" fill="#f00"/></svg>)svg";

// A pack in a folder of its own.
class SmallPack : public testing::Test {
 protected:
  SmallPack() : folder(testing::TempDir() + "pack-" + std::to_string(getpid())) {
    std::filesystem::create_directories(folder / "pack/tool/art");
    std::filesystem::copy_file("pack/tool/art/draw.py", folder / "pack/tool/art/draw.py");
  }
  ~SmallPack() override { std::filesystem::remove_all(folder); }

  void write(const Path& name, const std::string& text) {
    std::filesystem::create_directories((folder / "pack" / name).parent_path());
    std::ofstream(folder / "pack" / name) << text;
  }
  // What the tool prints.
  std::string bake(const std::string& complete = "") { return run("bake out " + complete); }
  std::string run(const std::string& words) {
    std::string command = "cd '" + folder.string() + "' && '" PACK_TOOL "' " + words + " 2>&1";
    FILE* tool = popen(command.c_str(), "r");
    std::string said;
    for (int c; (c = std::fgetc(tool)) != EOF;) said += char(c);
    pclose(tool);
    return said;
  }
  auto baked(const char* name) { return std::filesystem::last_write_time(folder / "out/graphics" / name); }

  Path folder;
};

Result<Atlas> readBaked(const Path& xml, CountingRenderer& renderer) {
  machine().renderer = &renderer;
  auto picture = FileBytes::map(Path(xml).replace_extension(".webp")), text = FileBytes::map(xml);
  if (!picture || !text) return Error{(picture ? text : picture).error()};
  auto fill = TextureFill::begin(*picture, xml.string());
  while (!fill->done())
    if (auto step = fill->step(1 << 20); !step) return Error{step.error()};
  return readAtlas(text->text(), fill->texture(), xml.string());
}

TEST_F(SmallPack, EveryFaultIsNamedWithItsPlace) {
  write("pictures.tsv",
        "name\tatlas\tphone\tweb\n"
        "gems/a\tone\t10x10\t8x8\n"
        "gems/a\tone\t10x10\t8x8\n"
        "fx/boom{00..01}\tone\t10x10\t8x8\n"
        "fx/boomerang\tone\t10x10\t8x8\n"
        "gems/torn\tone\t10x10\t8x8\n"
        "gems/later\ttwo\t10x10\t8x8\n");
  write("animations.tsv",
        "kind\tname\tatlas\tweb\tanimations\n"
        "skeleton\thero\tone\t0.8\tidle 1.5, hide 0.5\n"
        "skeleton\tvillain\tone\t0.8\tidle 1.5\n");
  write(
      "skeletons/hero.json",
      R"({"name": "hero", "armatures": [{"name": "hero", "slots": [{"displays": [{"image": "parts/hat"}]}],)"
      R"("animations": [{"name": "idle", "duration": 1.5}, {"name": "hide", "duration": 2}]}]})");
  write("art/one/gems/a.svg", redSquare);
  write("art/one/gems/b.svg", redSquare);
  write("art/one/gems/torn.svg", "<svg>\n<g>\n</svg>");
  write("copies.tsv", "copies\toriginals\none/fx/boom00\tone/gems/nothing\n");
  write("draw/clumsy.py", "print('ouch')\nraise SystemExit(1)\n");
  std::string said = bake("one");
  for (const char* fault : {
           "pictures.tsv:3: gems/a is listed already, see pictures.tsv:2",
           "pictures.tsv:5: fx/boomerang would show among the frames of fx/boom",
           "pictures.tsv:4: nobody made fx/boom01",
           "pack/art/one/gems/b.svg: pictures.tsv doesn't list one/gems/b",
           "pack/art/one/gems/torn.svg: line 3",
           "copies.tsv:2: one/gems/nothing isn't drawn",
           "hero.json: hero needs an animation hide of 0.5 seconds, see animations.tsv:2",
           "hero.json: parts/hat: isn't drawn in one",
           "animations.tsv:3: nobody made skeleton villain",
           "ouch",
       }) {
    EXPECT_NE(said.find(fault), std::string::npos) << fault << "\nin\n" << said;
  }
  EXPECT_EQ(bake("one"), said) << "a fault stays one until it's mended";
  EXPECT_EQ(said.find("gems/later"), std::string::npos) << "may still be missing";
}

TEST_F(SmallPack, PicturesComeOutInDesignUnits) {
  write("pictures.tsv", "name\tatlas\tphone\tweb\nstill\tone\t10x10\t5x5\nfx{00..00}\tone\t10x10\t-\n");
  write("art/one/still.svg", redSquare);
  write("art/one/fx00.svg", redSquare);
  bake();
  CountingRenderer renderer;
  auto phone = readBaked(folder / "out/graphics/mobile/one.xml", renderer);
  ASSERT_TRUE(phone) << phone.error();
  const Region &still = (*phone)["still"], &frame = (*phone)["fx00"];
  EXPECT_EQ(still.width, 10);
  EXPECT_EQ(still.cell, (Rect{0, 0, 10, 10}));
  // Trimmed, with one clear pixel left on each side; three pixels make two units.
  EXPECT_EQ(frame.width, 10);
  EXPECT_NEAR(frame.cell.x, 2 / 1.5, 1e-9);
  EXPECT_NEAR(frame.cell.height, 5 / 1.5, 1e-9);
  auto web = readBaked(folder / "out/graphics/web/one.xml", renderer);
  ASSERT_TRUE(web) << web.error();
  EXPECT_EQ((*web)["still"].width, 5) << "seven and a half pixels";
  EXPECT_FALSE(web->contains("fx00"));
  std::string said = run("sheet one out.png");
  EXPECT_TRUE(std::filesystem::exists(folder / "out.png")) << said;
}

TEST_F(SmallPack, OnlyWhatChangedIsBakedAgain) {
  write("pictures.tsv", "name\tatlas\tphone\tweb\na\tfirst one\t10x10\t8x8\nb\ttwo\t10x10\t8x8\n");
  write("art/first one/a.svg", redSquare);
  write("master.txt", redSquare);
  write("draw/b.py",
        "import os, sys\n"
        "os.makedirs(sys.argv[1] + '/art/two')\n"
        "master = open(os.path.dirname(__file__) + '/../master.txt').read()\n"
        "open(sys.argv[1] + '/art/two/b.svg', 'w').write(master)\n");
  bake();
  auto one = baked("mobile/first one.webp"), two = baked("mobile/two.webp");
  bake();
  EXPECT_EQ(baked("mobile/first one.webp"), one);
  EXPECT_EQ(baked("mobile/two.webp"), two);
  write("master.txt", R"(<svg width="10" height="10"/>)");
  bake();
  EXPECT_EQ(baked("mobile/first one.webp"), one);
  EXPECT_GT(baked("mobile/two.webp"), two) << "the script reads what was changed";

  write("animations.tsv", "name\n"), write("sounds.tsv", "id\n");  // a pack without faults
  std::filesystem::remove(folder / "pack/draw/b.py");
  std::ofstream(folder / "out/graphics/mobile/old.tex") << "of another time";
  write("pictures.tsv", "name\tatlas\tphone\tweb\na\tfirst one\t10x10\t8x8\n");
  bake();
  EXPECT_EQ(baked("mobile/first one.webp"), one);
  for (const char* gone :
       {"out/graphics/mobile/old.tex", "out/graphics/web/two.webp", "out/graphics/web/two.xml"})
    EXPECT_FALSE(std::filesystem::exists(folder / gone)) << gone;
}

TEST(DefaultPack, TheGameCanReadEveryAtlasAndFont) {
  CountingRenderer renderer;
  int atlases = 0;
  for (const char* build : {"mobile", "web"}) {
    std::map<std::string, Region> counters;
    for (const auto& file : std::filesystem::directory_iterator(Path(ASSETS "/graphics") / build)) {
      if (file.path().extension() != ".xml" ||
          !std::filesystem::exists(Path(file.path()).replace_extension(".webp"))) {
        continue;
      }
      auto atlas = readBaked(file.path(), renderer);
      ASSERT_TRUE(atlas) << atlas.error();
      for (const auto& [name, region] : *atlas) {
        if (name.starts_with("Merge Pro Bold")) counters[name] = region;
      }
      ++atlases;
    }
    for (int i = 1; i <= 4; ++i) {
      auto text = FileBytes::map(ASSETS "/embed/MergeProBitmap" + std::to_string(i) + ".fnt");
      ASSERT_TRUE(text) << text.error();
      auto font = readFont(text->text(), counters["Merge Pro Bold" + std::to_string(i)], "a counter's font");
      ASSERT_TRUE(font) << font.error();
      EXPECT_TRUE(font->glyphs.contains('7'));
    }
  }
  EXPECT_GE(atlases, 40);
  auto page = FileBytes::map(ASSETS "/embed/font.tex"), text = FileBytes::map(ASSETS "/embed/font.fnt");
  ASSERT_TRUE(page && text);
  auto letters = readPicture(*page, "font.tex");
  ASSERT_TRUE(letters) << letters.error();
  auto font = readFont(
      text->text(),
      Region(renderer.texture(letters->width, letters->height, letters->kind, letters->pixels.data())),
      "font.fnt");
  ASSERT_TRUE(font) << font.error();
  for (uint32_t letter : {U'A', U'ğ', U'å', U'Ω', U'Ж', U'€'})
    EXPECT_TRUE(font->glyphs.contains(letter)) << letter;
  EXPECT_LT(font->kern('A', 'V'), 0);
}

TEST(DefaultPack, TheGameCanReadEverySkeleton) {
  for (const char* file : {ASSETS "/mobileData.json", ASSETS "/webData.json"}) {
    auto text = FileBytes::map(file);
    ASSERT_TRUE(text) << text.error();
    auto data = parseJson(text->text());
    ASSERT_TRUE(data) << data.error();
    std::set<std::string> armatures, shown;
    for (const Value& description : (*data)["ANIMATIONS"].items()) {
      auto skeleton = SkeletonData::read(description);
      ASSERT_TRUE(skeleton) << description["name"].text() << ": " << skeleton.error();
      for (const auto& armature : skeleton->armatures) {
        armatures.insert(armature.name);
        for (const auto& slot : armature.slots) {
          for (const auto& display : slot.displays) {
            if (!display.armature.empty()) shown.insert(display.armature);
          }
        }
      }
    }
    EXPECT_TRUE(armatures.contains("cloudsAnim")) << "every change of screen waits for it";
    EXPECT_TRUE(std::ranges::includes(armatures, shown)) << "a figure shows one that isn't there";
  }
}

}  // namespace
}  // namespace platform
