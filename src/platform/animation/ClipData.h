#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "platform/base/Result.h"
#include "platform/base/Value.h"
#include "platform/time/Ease.h"

namespace platform {

// What a clip's description holds (pack/FORMATS.md). Frames count from 1.
struct ClipData {
  struct Key {
    int frame = 1;
    Ease ease = ease::linear;  // towards the next key
    bool hidden = false;
    double x = 0, y = 0, rotation = 0, scaleX = 1, scaleY = 1, alpha = 1;
  };
  struct Words {
    std::string text;
    double size = 12, width = 100, height = 100;
    uint32_t colour = 0;
  };
  struct Layer {
    std::string name, image, clip;  // shows a picture, another clip or words
    std::optional<Words> words;
    double pivotX = 0, pivotY = 0;
    std::vector<Key> keys;
  };
  struct Part {
    int first, last;
  };

  std::string name;
  double fps = 30;
  int frames = 1;
  std::map<std::string, Part, std::less<>> parts;
  std::vector<Layer> layers;  // the lowest first
};

using ClipsByName = std::map<std::string, ClipData, std::less<>>;

// Every clip that a layer shows is among them, and none holds itself.
Result<ClipsByName> readClips(const Value& description);

}  // namespace platform
