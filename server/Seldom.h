#pragma once

#include <chrono>
#include <string>
#include <utility>

namespace game {

// Keeps the log short: a complaint that strangers can cause, or that comes with each request while the disk
// is full, is written once a minute.
class Seldom {
 public:
  bool isDue(const std::string& text) {
    auto now = std::chrono::steady_clock::now();
    if (text == _text && now - _toldAt < std::chrono::minutes(1)) return false;
    _text = text, _toldAt = now;
    return true;
  }

 private:
  std::string _text;
  std::chrono::steady_clock::time_point _toldAt;
};

}  // namespace game
