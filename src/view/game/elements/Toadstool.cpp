#include "view/game/elements/Toadstool.h"

#include "core/utils/DisplayUtil.h"
#include "platform/Machine.h"

using namespace platform;

namespace game {

void Toadstool::collect() {
  if (std::exchange(_picked, true)) return;
  hidePicture();
  burst("gems/mushroomBreak00", 24, gemScale, {0, -35}, 3, {*this, [this] { reset(); }});
}

void Toadstool::reset() {
  MovieClip& growing = *add(clip("gems/mushroomGrow00", 18, gemScale));
  playSound("collectToadstoolsGrow");
  auto grown = [this] {
    gem->visible(true);
    _picked = false;
  };
  auto grow = [this, &growing, grown] { core::DisplayUtil::playAndDispose(growing, {*this, grown}); };
  machine().tweens.after(0.5, {growing, grow});
}

}  // namespace game
