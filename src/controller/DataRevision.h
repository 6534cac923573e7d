#pragma once

#include <string>

namespace game {

// Which game data the phone keeps, as it is stored: "main|version|experiment".
struct DataRevision {
  int main = 0;
  std::string version;  // of the program that stored it
  int experiment = 0;   // 0: none

  static DataRevision read(const std::string& text);
  std::string text() const { return std::to_string(main) + "|" + version + "|" + std::to_string(experiment); }
};

}  // namespace game
