#pragma once

#include <memory>
#include <string_view>

#include "platform/animation/TimelineClip.h"

namespace game {

struct ClipUtils {
  // A part of the clip by its name: a clip inside it, a picture or a text. Null when there is none.
  static std::shared_ptr<platform::Node> getClipElement(const platform::TimelineClip* clip,
                                                        std::string_view name) {
    return clip ? clip->child(name) : nullptr;
  }
};

}  // namespace game
