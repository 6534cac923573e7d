#pragma once

#include <string>
#include <string_view>

#include "platform/base/Value.h"

// Small files like those of the pack, in a folder that goes with the test.
class AssetFolder {
 public:
  AssetFolder();
  ~AssetFolder();
  AssetFolder(const AssetFolder&) = delete;
  AssetFolder& operator=(const AssetFolder&) = delete;

  void add(const std::string& name, std::string_view content) const;  // names begin with "/"
  const std::string path;
};

std::string textureFile(int width, int height);
// A bundle of clips, with the given `clips.json` and the picture "dot", 2 units wide.
std::string clipFile(std::string_view clips, std::string_view texture = textureFile(4, 1));
