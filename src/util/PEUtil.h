#pragma once

#include <memory>
#include <string>
#include <vector>

#include "platform/animation/Particles.h"
#include "platform/display/Container.h"

namespace game {

// Shows particles for a while. None outlives a change of screen.
class PEUtil {
 public:
  using Container = platform::Container;
  using Particles = platform::Particles;
  static constexpr double FADE_IN_TIME = 0.3, FADE_OUT_TIME = 0.3;

  // `pex` is one of SetupMap's particle files; a duration of -1 lasts until it is cleaned.
  static std::shared_ptr<Particles> show(Container& parent, const std::string& pex, platform::Region texture,
                                         double duration, platform::Point at = {}, bool faded = true,
                                         double delay = 0);
  static void cleanPS(Particles* ps, bool faded = true);
  static void cleanAllCurrent(bool faded = false);

 private:
  inline static std::vector<std::weak_ptr<Particles>> _pss;  // that may still be shown
};

}  // namespace game
