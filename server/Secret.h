#pragma once

#include <string>
#include <string_view>

namespace game {

// Texts that nobody can guess, and what is kept of them.
class Secret {
 public:
  static std::string make();                 // 32 hexadecimal digits
  static bool isOne(std::string_view text);  // whether it could be made here
  static std::string digest(std::string_view secret);
  // Takes equally long whatever is different.
  static bool equal(std::string_view a, std::string_view b);
};

}  // namespace game
