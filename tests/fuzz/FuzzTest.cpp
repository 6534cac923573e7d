#include <gtest/gtest.h>
#include <sanitizer/common_interface_defs.h>

#include <chrono>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <random>

#include "platform/base/Log.h"
#include "platform/base/Value.h"
#include "tests/fuzz/Readers.h"

using platform::Bytes;

// For the tests' names.
void PrintTo(const Reader& reader, std::ostream* out) { *out << reader.name; }

namespace {

constexpr auto timePerReader = std::chrono::milliseconds(1500);

Bytes current;

// The input that broke a reader, for a second look.
void keepCurrent() {
  auto path = std::filesystem::temp_directory_path() / "broke-the-reader";
  std::ofstream(path, std::ios::binary)
      .write(reinterpret_cast<const char*>(current.data()), long(current.size()));
  std::fprintf(stderr, "The input is kept in %s\n", path.c_str());
}

std::vector<Bytes> seedsOf(const std::string& reader) {
  std::vector<Bytes> seeds;
  for (const auto& entry : std::filesystem::directory_iterator("tests/fuzz/seeds/" + reader)) {
    std::ifstream file(entry.path(), std::ios::binary);
    seeds.emplace_back(std::istreambuf_iterator<char>(file), std::istreambuf_iterator<char>());
  }
  return seeds;
}

class Damage {
 public:
  explicit Damage(const std::vector<Bytes>& seeds) : _seeds(seeds) {}

  Bytes next() {
    Bytes data = _seeds[below(_seeds.size())];
    for (size_t i = below(4) + 1; i--;) hurt(data);
    return data;
  }

 private:
  size_t below(size_t end) { return _random() % end; }

  void hurt(Bytes& data) {
    static constexpr uint8_t telling[] = {0, 1, 0x7F, 0x80, 0xFF, '"', '[', '{', '<', '-'};
    size_t at = below(data.size() + 1), length = std::min(data.size() - at, below(16));
    auto place = data.begin() + ptrdiff_t(at);
    const Bytes& other = _seeds[below(_seeds.size())];
    size_t from = below(other.size() + 1);
    switch (below(6)) {
      case 0: return data.resize(at);
      case 1: return void(data.erase(place, place + ptrdiff_t(length)));
      case 2: return void(data.insert(place, below(16), telling[below(sizeof telling)]));
      case 3: return void(data.insert(place, other.begin() + ptrdiff_t(from), other.end()));
      case 4:
        if (length) *place ^= uint8_t(1 << below(8));
        return;
      default:
        if (length) *place = telling[below(sizeof telling)];
    }
  }

  const std::vector<Bytes>& _seeds;
  std::mt19937 _random{1};
};

class Fuzz : public testing::TestWithParam<Reader> {};

}  // namespace

TEST_P(Fuzz, DamagedDataDoesNoHarm) {
  platform::setLogSink([](auto...) {});
  __sanitizer_set_death_callback(keepCurrent);
  const Reader& reader = GetParam();
  std::vector<Bytes> seeds = seedsOf(reader.name);
  ASSERT_FALSE(seeds.empty());
  for (const Bytes& seed : seeds) reader.read(current = seed);
  Damage damage(seeds);
  for (auto end = std::chrono::steady_clock::now() + timePerReader; std::chrono::steady_clock::now() < end;)
    reader.read(current = damage.next());
}

INSTANTIATE_TEST_SUITE_P(Readers, Fuzz, testing::ValuesIn(readers().begin(), readers().end()),
                         [](const auto& info) { return info.param.name; });
