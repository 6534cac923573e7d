#pragma once

#include <memory>
#include <string>

#include "platform/animation/TimelineClip.h"

namespace game {

// A clip that plays once over the whole screen, above a dimmed game, and stays on its last frame until this
// is disposed.
class FullScreenClip : public platform::Owner {
 public:
  static std::shared_ptr<FullScreenClip> play(const std::string& name);  // null when it isn't loaded
  explicit FullScreenClip(std::shared_ptr<platform::TimelineClip> clip) : clip(std::move(clip)) {}

  const std::shared_ptr<platform::TimelineClip> clip;

 protected:
  void made() override;
  void onDispose() override;
};

}  // namespace game
