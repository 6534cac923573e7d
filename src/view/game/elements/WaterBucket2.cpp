#include "view/game/elements/WaterBucket2.h"

#include "controller/Context.h"
#include "events/JellyEvent.h"
#include "platform/Machine.h"
#include "view/game/Jelly.h"

using namespace platform;

namespace game {

void WaterBucket2::remove() {
  if (_removed) return;
  _removed = true;
  hidePicture();
  burst("gems/waterBucketBreak00", 30);
  playSound("waterBucketBreak");
  auto flowOut = [this] {
    Context::dispatcher()->send(JellyEvent::ADD_JELLY, {row, column, std::string(Jelly::WATER_SPOT_TYPE)});
    dispose();
  };
  machine().tweens.after(1 / 3.0, {*this, flowOut});
}

}  // namespace game
