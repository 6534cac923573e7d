#include "view/game/elements/Toadstool.h"

#include "core/utils/DisplayUtil.h"
#include "platform/Machine.h"

using namespace platform;

namespace game {

void Toadstool::collect() {
  if (_breaking) return;
  hidePicture();
  _breaking = burst("gems/mushroomBreak00", 24, gemScale, {0, -35}, 3);
  _breaking->on(MovieClip::COMPLETE, {*this, [this] {
                                        _breaking = nullptr;
                                        reset();
                                      }});
}

void Toadstool::reset() {
  MovieClip& growing = *add(clip("gems/mushroomGrow00", 18, gemScale));
  playSound("collectToadstoolsGrow");
  auto grow = [this, &growing] {
    core::DisplayUtil::playAndDispose(growing, {*this, [this] { gem->visible(true); }});
  };
  machine().tweens.after(0.5, {growing, grow});
}

}  // namespace game
