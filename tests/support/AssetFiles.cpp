#include "tests/support/AssetFiles.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "platform/base/Zip.h"

using platform::Bytes;

AssetFolder::AssetFolder()
    : path(testing::TempDir() + "/assets-" + testing::UnitTest::GetInstance()->current_test_info()->name()) {
  std::filesystem::create_directories(path);
}

AssetFolder::~AssetFolder() { std::filesystem::remove_all(path); }

void AssetFolder::add(const std::string& name, std::string_view content) const {
  std::ofstream(path + name) << content;
}

std::string textureFile(int width, int height) {
  std::string file("PTX1\1\0\0\0", 8);  // a byte a pixel
  for (int side : {width, height})
    for (int i = 0; i < 4; ++i) file += char(side >> 8 * i);
  return file.append(size_t(width * height), 'x');
}

std::string clipFile(std::string_view clips, std::string_view texture) {
  auto bytes = [](std::string_view text) { return Bytes(text.begin(), text.end()); };
  std::pair<std::string, Bytes> files[] = {
      {"clips.json", bytes(clips)},
      {"atlas.webp", bytes(texture)},
      {"atlas.xml", bytes(R"(<TextureAtlas><SubTexture name="dot" width="2" height="1"/></TextureAtlas>)")}};
  Bytes zip = platform::writeZip(files);
  return {zip.begin(), zip.end()};
}
