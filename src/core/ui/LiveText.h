#pragma once

#include <string>

#include "platform/base/Owner.h"

namespace core {

// A text, or a function that makes it anew each time it is shown: {*this, [this] { return timeLeft(); }}
class LiveText {
 public:
  LiveText(std::string text = {}) : _text(std::move(text)) {}
  LiveText(const char* text) : _text(text) {}
  template <class F>
  LiveText(platform::Owner& owner, F make) : _make(owner, [make](std::string& text) { text = make(); }) {}

  std::string now() const {
    std::string text = _text;
    _make(text);
    return text;
  }

 private:
  std::string _text;
  platform::Call<std::string&> _make;
};

}  // namespace core
