#pragma once

#include <string>
#include <vector>

#include "platform/base/Result.h"
#include "platform/base/Value.h"
#include "platform/time/Ease.h"

namespace platform {

// What a skeleton's description holds (pack/FORMATS.md).
struct SkeletonData {
  struct Bone {
    std::string name;
    int parent = -1;  // stands before it in the list
    double x = 0, y = 0, rotation = 0, scaleX = 1, scaleY = 1;
  };
  struct Display {
    std::string image, armature;  // one of the two
    double pivotX = 0, pivotY = 0;
  };
  struct Slot {
    std::string name;
    int bone = 0, display = 0;  // display -1 shows nothing
    double alpha = 1;
    std::vector<Display> displays;
  };
  struct BoneKey {
    double time = 0;
    Ease ease = ease::linear;           // towards the next key
    double x = 0, y = 0, rotation = 0;  // added to the bone's own
    double scaleX = 1, scaleY = 1;      // multiplied with them
  };
  struct SlotKey {
    double time = 0;
    Ease ease = ease::linear;
    int display = 0;
    double alpha = 1;
  };
  struct Animation {
    std::string name;
    double duration = 0, fade = 0;
    int plays = 0;                            // 0 = endless
    std::vector<std::vector<BoneKey>> bones;  // for each bone; none = it rests
    std::vector<std::vector<SlotKey>> slots;
  };
  struct Armature {
    std::string name, start;  // the animation that plays by itself
    std::vector<Bone> bones;
    std::vector<Slot> slots;
    std::vector<Animation> animations;
    const Animation* animation(std::string_view name) const;
  };

  std::string name;
  std::vector<Armature> armatures;

  static Result<SkeletonData> read(const Value& description);
};

}  // namespace platform
