#include "pack/tool/art/Pictures.h"

#include <cstdio>
#include <sstream>

using platform::Error;
using platform::Result;

namespace game {
namespace {

std::vector<std::string> split(const std::string& text, char at) {
  std::vector<std::string> parts;
  std::stringstream stream(text);
  for (std::string part; std::getline(stream, part, at);) parts.push_back(part);
  return parts;
}

std::vector<std::string> choices(const std::string& inBraces) {
  std::vector<std::string> all;
  for (const std::string& choice : split(inBraces, ',')) {
    int first = 0, last = 0;
    if (std::sscanf(choice.c_str(), "%d..%d", &first, &last) != 2) {
      all.push_back(choice);
      continue;
    }
    int digits = static_cast<int>(choice.find('.'));
    for (int i = first; i <= last; ++i) {
      char number[16];
      std::snprintf(number, sizeof number, "%0*d", digits, i);
      all.push_back(number);
    }
  }
  return all;
}

// "84x67"; "-" is none.
bool readSize(const std::string& text, Size& size) {
  return text == "-" || (std::sscanf(text.c_str(), "%dx%d", &size.width, &size.height) == 2 &&
                         size.width > 0 && size.height > 0);
}

}  // namespace

std::vector<std::string> writtenOut(const std::string& names) {
  size_t open = names.find('{'), close = names.find('}', open);
  if (close == std::string::npos) return {names};
  std::vector<std::string> all;
  for (const std::string& choice : choices(names.substr(open + 1, close - open - 1))) {
    for (const std::string& rest : writtenOut(names.substr(close + 1))) {
      all.push_back(names.substr(0, open) + choice + rest);
    }
  }
  return all;
}

Result<std::vector<Picture>> readPictures(const Path& table) {
  auto text = readFile(table);
  if (!text) return Error{text.error()};
  std::vector<Picture> pictures;
  int number = 0;
  for (const std::string& line : split(*text, '\n')) {
    if (++number == 1 || line.empty()) continue;
    std::string where = table.filename().string() + ":" + std::to_string(number);
    auto cells = split(line, '\t');
    Picture picture{.where = where};
    if (cells.size() < 4 || !readSize(cells[2], picture.phone) || !readSize(cells[3], picture.web)) {
      return Error{where + ": expected a name, an atlas and two sizes such as 84x67"};
    }
    // Sequences count from 00 or 01.
    picture.frame = cells[0].find("{0") != std::string::npos && cells[0].find("{0..") == std::string::npos;
    // Several atlases share the names out evenly, in order.
    auto names = writtenOut(cells[0]), atlases = writtenOut(cells[1]);
    if (names.size() % atlases.size() != 0) return Error{where + ": the names don't fill the atlases evenly"};
    for (size_t i = 0; i < names.size(); ++i) {
      picture.name = names[i];
      picture.atlas = atlases[i * atlases.size() / names.size()];
      pictures.push_back(picture);
    }
  }
  return pictures;
}

}  // namespace game
