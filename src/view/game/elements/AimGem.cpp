#include "view/game/elements/AimGem.h"

using namespace platform;

namespace game {

// The picture is red; each animal has it in its own colour.
void AimGem::made() {
  Gem::made();
  struct Tone {
    double brightness, contrast, saturation, hue;
  };
  static constexpr Tone TONES[] = {{0, 0, 0, 16 / 180.0},
                                   {0.52, 0.72, 0, 52 / 180.0},
                                   {0.39, 0.57, 0, 116 / 180.0},
                                   {0.32, 0.47, 0, -134 / 180.0},
                                   {0.66, -0.15, -0.17, -0.15}};
  if (aimColor < 1 || aimColor > int(std::size(TONES)) || gemArmature) return;
  const Tone& tone = TONES[aimColor - 1];
  auto filter = std::make_shared<ColourFilter>();
  filter->brightness(tone.brightness);
  filter->contrast(tone.contrast);
  filter->saturation(tone.saturation);
  filter->hue(tone.hue);
  gem->filter = filter;
}

}  // namespace game
