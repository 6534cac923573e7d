#include "main/Options.h"

#include <algorithm>
#include <cstdio>

#include "platform/base/Numbers.h"

namespace game {

Options Options::read(std::span<char* const> words) {
  Options options;
  for (size_t i = 0; i < words.size(); ++i) {
    std::string name = words[i], value = "1";
    if (!name.starts_with("--")) continue;
    name.erase(0, 2);
    if (i + 1 < words.size() && !std::string_view(words[i + 1]).starts_with("--")) value = words[++i];
    double number = platform::leadingNumber(value).value_or(0);
    if (name == "build")
      options.isWeb = value == "web";
    else if (name == "shot")
      options.shot = value;
    else if (name == "size")
      std::sscanf(value.c_str(), "%dx%d", &options.width, &options.height);
    else if (name == "press")
      std::sscanf(value.c_str(), "%lfx%lf", &options.press.x, &options.press.y);
    else if (name == "at")
      options.at = std::clamp(number, 0.0, 3600.0);
    else if (name == "seed")
      options.seed = uint32_t(number);
    else if (name == "server")  // browsers show it with a slash at its end
      options.forGame.set(name, value.substr(0, value.find_last_not_of('/') + 1));
    else
      options.forGame.set(name, value);
  }
  options.width = std::clamp(options.width, 32, 4096);
  options.height = std::clamp(options.height, 32, 4096);
  return options;
}

}  // namespace game
