#pragma once

#include "pack/tool/Files.h"
#include "pack/tool/Report.h"
#include "platform/base/Value.h"

namespace game {

// One level as it's written in data/levels.
struct Level {
  int number = 0;
  std::string mode;
  platform::Value stars = platform::Value::list();
  platform::Value settings = platform::Value::map();
  std::vector<std::vector<std::string>> board;
  platform::Value below = platform::Value::list();  // turntables
  platform::Value above = platform::Value::list();  // ropes

  // Percent of its games that a usual player shall win, and a careless one at least, for bench-levels.
  int wins = 0, carelessWins = 0;

  std::string file;  // and the lines, for complaints
  int line = 0;
  int boardLine = 0;

  std::string where() const { return file + ":" + std::to_string(line); }
  std::string whereRow(size_t row) const { return file + ":" + std::to_string(boardLine + row); }
  // The row of the game's table LEVELS.
  platform::Value row() const;
};

// All levels of a folder, checked and by number.
std::vector<Level> readLevels(const Path& folder, Report& report);

}  // namespace game
