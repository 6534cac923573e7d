#include "platform/base/Zip.h"

#include <gtest/gtest.h>

#include "platform/base/Zlib.h"

using namespace platform;

TEST(Zlib, InflatesWithinABound) {
  Bytes zeros(1 << 20);
  Bytes packed = deflate(zeros);
  EXPECT_LT(packed.size(), 2000u);
  EXPECT_EQ(*inflate(packed), zeros);
  EXPECT_EQ(*inflate(packed, zeros.size()), zeros);
  EXPECT_EQ(inflate(packed, zeros.size() - 1).error(), "zlib: the data grows beyond 1048575 bytes");
  EXPECT_EQ(inflate(std::span(packed).first(packed.size() - 5)).error(), "zlib: the data ends too early");
  packed[packed.size() - 1] ^= 1;
  EXPECT_EQ(inflate(packed).error(), "zlib: the data is damaged");
  EXPECT_EQ(*inflate(deflate({})), Bytes());
  EXPECT_FALSE(inflate({}));
}

TEST(Zip, ReadsWhatItWroteAndRefusesDamage) {
  const std::pair<std::string, Bytes> files[] = {
      {"clips.json", Bytes(5000, '[')}, {"a/é.ogg", {1, 2, 3}}, {"empty", {}}};
  Bytes archive = writeZip(files);
  auto zip = Zip::open(archive);
  ASSERT_TRUE(zip) << zip.error();
  EXPECT_EQ(zip->names(), (std::vector<std::string>{"clips.json", "a/é.ogg", "empty"}));
  for (const auto& [name, data] : files) EXPECT_EQ(*zip->read(name), data);
  EXPECT_EQ(zip->read("other").error(), "zip: \"other\": there is no such file");

  archive[40] ^= 0xFF;  // inside the first file
  EXPECT_FALSE(Zip::open(archive)->read("clips.json"));
  EXPECT_TRUE(Zip::open(archive)->read("empty"));
  archive.resize(archive.size() - 1);
  EXPECT_EQ(Zip::open(archive).error(), "zip: this is no zip archive, or its end is missing");
}
