// Writes and reads the record of a player who has come far: about 38 KB of level lists, friends, boosters and
// waiting calls.
#include "platform/net/Amf3.h"

#include <chrono>
#include <cstdio>
#include <cstdlib>

#include "platform/base/Json.h"

using platform::Value;

static Value playerRecord() {
  const int levels = 1200;
  Value user =
      Value::map({{"userId", "1000012345678"}, {"name", "Ada"}, {"coins", 1250}, {"experience", 48200}});
  for (const char* name : {"levelStars", "highScores", "levelFails", "closeAttempts"}) {
    Value list = Value::list();
    for (int level = 0; level < levels; ++level)
      list.push(name[0] == 'h' ? 20000 + level * 7919 % 90000 : level * 31 % 4);
    user.set(name, list);
  }
  Value friends = Value::list(), helpers = Value::list(), calls = Value::list();
  for (int i = 0; i < 420; ++i)
    friends.push(Value::map({{"userId", std::to_string(1000000000000 + i * 7919)},
                             {"name", "Friend " + std::to_string(i)},
                             {"level", i * 13 % levels},
                             {"time", 1.6e12 + i * 1000.5},
                             {"isInstalled", true}}));
  for (int i = 0; i < 24; ++i)
    helpers.push(Value::map(
        {{"name", "helper" + std::to_string(i)}, {"amount", i}, {"cooldown", 0}, {"active", false}}));
  for (int i = 0; i < 60; ++i)
    calls.push(Value::map({{"service", "UserService"},
                           {"method", "saveUserData"},
                           {"params", Value::list({i, 24000 + i, 3, 0, 1})},
                           {"pendingAnswer", false}}));
  return Value::map({{"userData", user}, {"friends", friends}, {"helpers", helpers}, {"callsQueue", calls}});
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
