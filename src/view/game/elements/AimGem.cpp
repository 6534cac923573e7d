#include "view/game/elements/AimGem.h"

#include "platform/Machine.h"

using namespace platform;

namespace game {

// The picture is red; each animal has it in its own colour.
void AimGem::made() {
  Gem::made();
  machine().tweens.to(*gem, 0.35, {{&gem->scaleX, 0.86 * gem->scaleX}, {&gem->scaleY, 0.86 * gem->scaleY}},
                      {.ease = ease::sineInOut, .repeat = -1, .yoyo = true});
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
