#pragma once

#include <memory>
#include <string>

#include "platform/animation/TimelineClip.h"

namespace game {

// A clip that plays once over the whole screen, above a dimmed game, and stays on its last frame until this
// is disposed.
class FullScreenClip : public platform::Owner {
 public:
  // Null when it isn't loaded. A strip at the top may stay bright.
  static std::shared_ptr<FullScreenClip> play(const std::string& name, int brightTop = 0);
  FullScreenClip(std::shared_ptr<platform::TimelineClip> clip, int brightTop)
      : clip(std::move(clip)), _brightTop(brightTop) {}

  const std::shared_ptr<platform::TimelineClip> clip;

 protected:
  void made() override;
  void onDispose() override;

 private:
  int _brightTop;
};

}  // namespace game
