// Writes and reads the record of a player who has come far: about 38 KB of level lists, boosters and
// waiting calls.
#include "platform/net/Amf3.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <cstdlib>

#include "platform/base/Json.h"

using platform::Value;

static Value playerRecord() {
  const int levels = 2000;
  Value user =
      Value::map({{"userId", "1000012345678"}, {"name", "Ada"}, {"coins", 1250}, {"experience", 48200}});
  Value numbers, stars, scores, fails, attempts;
  for (int level = 0; level < levels; ++level) {
    numbers.push(level + 1);
    stars.push(level * 31 % 4);
    scores.push(20000 + level * 7919 % 90000);
    fails.push(level * 17 % 9);
    attempts.push(level * 13 % 5);
  }
  user.set("levelNums", numbers);
  user.set("levelStars", stars);
  user.set("highScores", scores);
  user.set("levelFails", fails);
  user.set("closeAttempts", attempts);
  Value helpers = Value::list(), calls = Value::list();
  for (int i = 0; i < 24; ++i)
    helpers.push(Value::map({{"name", "helper" + std::to_string(i)},
                             {"amount", i},
                             {"cooldown", 1.6e12 + i},
                             {"active", false}}));
  for (int i = 0; i < 200; ++i)
    calls.push(Value::map({{"service", "UserService"},
                           {"method", "saveUserData"},
                           {"params", Value::list({i, 24000 + i, 3, 0, 1})},
                           {"pendingAnswer", false}}));
  return Value::map({{"userData", user}, {"helpers", helpers}, {"callsQueue", calls}});
}

// The best of many rounds, in microseconds.
template <class Work>
static double fastest(Work work) {
  double best = 1e9;
  for (int round = 0; round < 2000; ++round) {
    auto start = std::chrono::steady_clock::now();
    work();
    best = std::min(
        best, std::chrono::duration<double, std::micro>(std::chrono::steady_clock::now() - start).count());
  }
  return best;
}

int main() {
  Value record = playerRecord();
  platform::Bytes bytes = platform::writeAmf3(record);
  if (!(*platform::readAmf3(bytes) == record))
    return std::puts("read something else than was written"), EXIT_FAILURE;
  std::string text = platform::writeJson(record);
  std::printf("AMF3, a record of %zu bytes: written in %.0f us\n", bytes.size(),
              fastest([&] { platform::writeAmf3(record); }));
  std::printf("AMF3, a record of %zu bytes: read in %.0f us\n", bytes.size(),
              fastest([&] { (void)platform::readAmf3(bytes); }));
  std::printf("JSON, the same in %zu bytes: written in %.0f us\n", text.size(),
              fastest([&] { platform::writeJson(record); }));
  std::printf("JSON, the same in %zu bytes: read in %.0f us\n", text.size(),
              fastest([&] { (void)platform::parseJson(text); }));
}
