#include "util/AnimationManager.h"

#include <algorithm>
#include <vector>

#include "platform/Machine.h"

using namespace platform;

namespace game {
namespace {

struct Leg {
  int frame;  // where it ends
  double time;
};

void lead(TimelineClip& mc, int startFrame, const std::vector<Leg>& legs, double delay, Call<> onComplete) {
  auto frame = std::make_shared<double>(startFrame);  // lives as long as the tweens, which hold `show`
  Call<> show{mc, [&mc, frame] { mc.stop(int(*frame)); }};
  show();
  for (const Leg& leg : legs) {
    bool last = &leg == &legs.back();
    machine().tweens.to(mc, leg.time, {{frame.get(), double(leg.frame)}},
                        {.delay = delay, .update = show, .done = last ? onComplete : Call<>()});
    delay += leg.time;
  }
}

}  // namespace

void AnimationManager::playEaseLinear(Clip& mc, int startFrame, int endFrame, double duration, double delay,
                                      Call onComplete) {
  lead(mc, startFrame, {{endFrame, duration}}, delay, std::move(onComplete));
}

void AnimationManager::playEaseBack(Clip& mc, int startFrame, int endFrame, double duration, double delay,
                                    Call onComplete) {
  double back = std::min(0.3, duration / 3);
  int overshoot = std::clamp((endFrame - startFrame) / 10, 3, 5);
  lead(mc, startFrame,
       {{startFrame - overshoot, back}, {endFrame + overshoot, duration - 2 * back}, {endFrame, back}}, delay,
       std::move(onComplete));
}

void AnimationManager::showShakeAnimation(Node& mc) {
  machine().tweens.killAll(mc);
  machine().tweens.from(mc, 0.15, {{&mc.x, int(mc.x) + 3.}},
                        {.ease = ease::linear, .repeat = 4, .yoyo = true});
}

}  // namespace game
