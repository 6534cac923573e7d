#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Result.h"

namespace game {

using Path = std::filesystem::path;

platform::Result<std::string> readFile(const Path& path);

// Makes the folders it needs, and puts the finished file in its place at once. A file that holds this already
// isn't touched.
platform::Result<void> writeFile(const Path& path, std::string_view bytes);

// All files below a folder whose name ends so, sorted; none when there is no such folder.
std::vector<Path> filesBelow(const Path& folder, std::string_view ending = "");

// Tells contents apart: what was baked from equal contents isn't baked again.
class Key {
 public:
  Key& add(std::string_view bytes);

  Key& addFiles(const std::vector<Path>& files);
  std::string text() const;
  int number() const { return int(_state >> 33) | 1; }  // above 0

 private:
  uint64_t _state = 0;
};

// Runs a program and waits for it; what it prints is in the error when it fails.
platform::Result<void> run(const std::vector<std::string>& command);

}  // namespace game
