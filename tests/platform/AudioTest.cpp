#include "platform/audio/Audio.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

#include "platform/assets/FileBytes.h"
#include "platform/audio/SoundDevice.h"
#include "platform/base/Zip.h"

namespace platform {
namespace {

// A fifth of a second of an even tone at half the full level, which joins its own start.
FileBytes tone() { return *FileBytes::map("tests/files/tone.ogg"); }

class Listener : public Owner {
 public:
  void onComplete() { ++completed; }
  int completed = 0;
};

class AudioTest : public testing::Test {
 protected:
  AudioTest() { EXPECT_TRUE(sound->load(tone())); }

  std::shared_ptr<Channel> play(int start = 0, int plays = 1, double volume = 1) {
    auto channel = audio.play(sound, start, plays, volume);
    channel->on<&Listener::onComplete>(Channel::COMPLETE, *listener);
    return channel;
  }
  // What the device would play next: the left side.
  std::vector<float> heard(double seconds) {
    std::vector<float> stereo(2 * size_t(seconds * OggStream::rate)), left;
    audio.mixer().mix(stereo);
    for (size_t i = 0; i < stereo.size(); i += 2) left.push_back(stereo[i]);
    return left;
  }
  static float peak(const std::vector<float>& samples) {
    float most = 0;
    for (float s : samples) most = std::max(most, std::abs(s));
    return most;
  }

  Clock clock;
  Audio audio{clock};
  std::shared_ptr<Sound> sound = std::make_shared<Sound>();
  std::shared_ptr<Listener> listener = make<Listener>();
};

TEST_F(AudioTest, KeepsTimeByTheClock) {
  EXPECT_EQ(sound->length(), 200);
  auto once = play(50), thrice = play(50, 3), music = play(0, 99999);
  clock.advance(0.1);
  EXPECT_EQ(once->position(), 150);
  clock.advance(0.1);
  EXPECT_EQ(listener->completed, 1);
  EXPECT_EQ(once->position(), 200);  // still readable
  EXPECT_EQ(thrice->position(), 50);
  thrice->stop();
  clock.advance(1000);
  EXPECT_EQ(thrice->position(), 50);
  EXPECT_EQ(listener->completed, 1);  // a stop isn't an end
  EXPECT_EQ(music->position(), 0);    // 1000.2 s are whole plays
  EXPECT_FALSE(music->disposed());
}

TEST_F(AudioTest, PlaysWithoutGapsAndClicks) {
  auto channel = play(0, 3, 0.8);
  auto samples = heard(0.59);
  EXPECT_NEAR(peak(samples), 0.4, 0.03);
  channel->volume(0.2);
  auto quiet = heard(0.005);
  samples.insert(samples.end(), quiet.begin(), quiet.end());
  float jump = 0;
  for (size_t i = 1; i < samples.size(); ++i) jump = std::max(jump, std::abs(samples[i] - samples[i - 1]));
  EXPECT_LT(jump, 0.4 * 2 * 3.15 * 450 / OggStream::rate * 1.1);  // as steep as the tone itself
  EXPECT_GT(peak(heard(0.006)), 0);
  EXPECT_EQ(peak(heard(0.1)), 0);  // three plays are over
}

TEST_F(AudioTest, VolumesMultiplyAndManySoundsStayInBounds) {
  audio.volume(0.5);
  auto channel = play(0, 10);
  EXPECT_NEAR(peak(heard(0.1)), 0.25, 0.02);
  audio.volume(0);
  heard(0.02);
  EXPECT_EQ(peak(heard(0.1)), 0);
  audio.volume(1);
  play();  // began in the same moment as the first: one is enough
  heard(0.02);
  EXPECT_NEAR(peak(heard(0.1)), 0.5, 0.02);
  for (int i = 0; i < 8; ++i) {
    clock.advance(0.001);
    play(0, 5);
  }
  float loudest = peak(heard(0.5));
  EXPECT_GT(loudest, 0.9);
  EXPECT_LE(loudest, 1);
}

TEST_F(AudioTest, WaitsForBytes) {
  auto music = std::make_shared<Sound>(), broken = std::make_shared<Sound>();
  auto waiting = audio.play(music, 100, 99999), lost = audio.play(broken);
  lost->on<&Listener::onComplete>(Channel::COMPLETE, *listener);
  clock.advance(5);
  EXPECT_EQ(waiting->position(), 100);
  EXPECT_TRUE(music->load(tone()));
  EXPECT_FALSE(broken->load(FileBytes({1, 2, 3})));
  clock.advance(0.05);
  EXPECT_EQ(waiting->position(), 150);
  EXPECT_GT(peak(heard(0.05)), 0);
  EXPECT_EQ(listener->completed, 1);
  EXPECT_EQ(audio.play(broken), nullptr);
  EXPECT_EQ(audio.play(nullptr), nullptr);
}

// A page's device asks for nothing before the first press: what is over by then stays silent, music begins at
// its start.
TEST_F(AudioTest, ALateDeviceHearsOnlyWhatStillPlays) {
  play();
  clock.advance(1);
  play(0, 99999)->stop();
  EXPECT_EQ(peak(heard(0.1)), 0);
  auto music = play(0, 99999);
  clock.advance(1.05);
  EXPECT_GT(peak(heard(0.1)), 0.4);
}

TEST_F(AudioTest, ReadsPackages) {
  FileBytes file = tone();
  Bytes whole(file.bytes.begin(), file.bytes.end()), damaged(whole.begin(), whole.begin() + 40);
  std::vector<std::pair<std::string, Bytes>> files{
      {"tick.ogg", whole}, {"bad.ogg", damaged}, {"note.txt", {1}}};
  auto package = readSoundPackage(FileBytes(writeZip(files)));
  ASSERT_TRUE(package);
  ASSERT_EQ(package->size(), 1u);
  EXPECT_EQ(package->at("tick")->length(), 200);
  EXPECT_FALSE(readSoundPackage(FileBytes({1, 2, 3})));
}

TEST_F(AudioTest, PlaysOnADevice) {
  auto device = SoundDevice::open(audio.mixer());  // SDL's dummy
  ASSERT_TRUE(device);
  play(0, 99999);
}

}  // namespace
}  // namespace platform
