#pragma once

#include <span>
#include <string>

#include "platform/base/Geometry.h"
#include "platform/base/Value.h"

namespace game {

// What the program was started with: `--name value` or just `--name`. What isn't listed here goes to the game
// as it is.
struct Options {
  bool isWeb = false;  // of the two builds the page's, not the phone's: `--build web`
  std::string shot;    // draws into this file instead of a window
  int width = 768, height = 1024;
  double at = 1;                  // seconds that the wanted screen has been shown when the picture is taken
  platform::Point press{-1, -1};  // pixels of the shot, held by a finger
  uint32_t seed = 0;              // 0: another game each time
  platform::Value forGame = platform::Value::map();

  static Options read(std::span<char* const> words);
};

}  // namespace game
