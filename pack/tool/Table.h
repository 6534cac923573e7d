#pragma once

#include "pack/tool/Files.h"

namespace game {

std::vector<std::string> split(const std::string& text, char at);

// "a{1..3}b{x,y}" stands for a1bx, a1by, a2bx ... ; "{00..07}" keeps its zeros.
std::vector<std::string> writtenOut(const std::string& names);

// A line of one of the pack's lists: cells between tabs, below a heading.
struct Row {
  std::vector<std::string> cells;
  std::string where;  // file and line, for complaints

  const std::string& operator[](size_t column) const {
    static const std::string none;
    return column < cells.size() ? cells[column] : none;
  }
};

// Empty lines are left out.
platform::Result<std::vector<Row>> readTable(const Path& file);

}  // namespace game
