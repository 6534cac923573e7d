#include "pack/tool/Table.h"

#include <cstdio>
#include <sstream>

using platform::Error;
using platform::Result;

namespace game {
namespace {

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

}  // namespace

std::vector<std::string> split(const std::string& text, char at) {
  std::vector<std::string> parts;
  std::stringstream stream(text);
  for (std::string part; std::getline(stream, part, at);) parts.push_back(part);
  return parts;
}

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

Result<std::vector<Row>> readTable(const Path& file) {
  auto text = readFile(file);
  if (!text) return Error{text.error()};
  std::vector<Row> rows;
  int number = 0;
  for (const std::string& line : split(*text, '\n')) {
    if (++number == 1 || line.empty()) continue;
    rows.push_back({split(line, '\t'), file.filename().string() + ":" + std::to_string(number)});
  }
  return rows;
}

}  // namespace game
