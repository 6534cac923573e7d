// The default pack's sounds as the game reads them.
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <fstream>
#include <sstream>

#include "platform/audio/Sound.h"

namespace platform {
namespace {

std::vector<float> samples(const Sound& sound) {
  std::vector<float> all, part(4096);
  auto stream = sound.open();
  while (size_t count = stream->read(part))
    all.insert(all.end(), part.begin(), part.begin() + std::ptrdiff_t(count));
  return all;
}

// The strongest tenth of a second, 1 = as loud as can be.
double strength(const std::vector<float>& samples) {
  constexpr size_t window = OggStream::rate / 5, step = window / 4;
  double most = 0;
  for (size_t from = 0; from < samples.size(); from += step) {
    double sum = 0;
    for (size_t i = from; i < std::min(from + window, samples.size()); ++i) sum += samples[i] * samples[i];
    most = std::max(most, sum / window);
  }
  return std::sqrt(most);
}

double steepest(
    const std::vector<float>& samples) {  // the greatest step from one sample to the next, on the left
  double most = 0;
  for (size_t i = 2; i < samples.size(); i += 2)
    most = std::max<double>(most, std::abs(samples[i] - samples[i - 2]));
  return most;
}

TEST(Sounds, AreAsListedEvenAndWhole) {
  auto effects = readSoundPackage(*FileBytes::map(ASSETS "/sounds/Sounds.zip"));
  ASSERT_TRUE(effects) << effects.error();
  std::ifstream table("pack/sounds.tsv");
  std::string line, name, kind, looped;
  double seconds;
  std::getline(table, line);
  int looked = 0;
  while (std::getline(table, line)) {
    std::istringstream(line) >> name >> kind >> seconds >> looped;
    if (size_t range = name.find('{'); range != std::string::npos)
      name.replace(range, name.find('}') - range + 1, "3");
    SCOPED_TRACE(name);
    auto sound = std::make_shared<Sound>();
    if (kind == "music")
      ASSERT_TRUE(sound->load(*FileBytes::map(ASSETS "/sounds/music/" + name + ".ogg")));
    else
      ASSERT_TRUE(effects->contains(name));
    if (kind != "music") sound = effects->at(name);
    std::vector<float> all = samples(*sound);
    EXPECT_NEAR(sound->length(), seconds * 1000, 1);
    EXPECT_LE(std::ranges::max(all), 1);
    EXPECT_GT(strength(all), 0.06);
    EXPECT_LT(strength(all), 0.35);
    if (looped == "yes")
      EXPECT_LE(std::abs(all[0] - all[all.size() - 2]), steepest(all)) << "a seam";
    else
      EXPECT_LT(std::abs(all[all.size() - 2]), 0.01) << "cut off";
    ++looked;
  }
  EXPECT_GT(looked, 90);
}

}  // namespace
}  // namespace platform
