#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/ui/LiveText.h"
#include "platform/animation/Armature.h"
#include "platform/display/Image.h"
#include "platform/time/Tweens.h"

namespace core {
class ToolTip;
}

namespace game {

class AnimalChargeCounter;

// One of the animals beside the board, on its stump. Matches of its colour charge it; then it throws a
// special piece. Until its level is reached a sign stands there in its place.
class IBoosterView : public platform::Container {
 public:
  IBoosterView(int color, int limit = 0, bool enabled = false, int levelNum2unlock = 0)
      : color(color), enabled(enabled), _limit(limit), _origLimit(limit), _levelNum2unlock(levelNum2unlock) {}

  const int color;
  bool enabled;                             // unlocked
  bool charged = false;                     // full, and waits to throw
  bool precharged = false;                  // will be when the petals on their way have landed
  bool aimFired = false;                    // its aim piece is placed
  int flyingPetals = 0;                     // on their way to it
  int realCounter = 0;                      // its charge with all petals on their way
  int counter() const { return _counter; }  // the charge that has arrived
  void counter(int value);                  // above the limit only the excess is kept
  int limit() const { return _limit; }      // a full charge
  void countPetals();                       // sets the real charge by what has arrived and what flies

  double middle() const;  // of its stump, in the bar

  bool enableSounds = false, enableIdleSound = false;  // the second one is used up by one sound

  void showChargeFromSoul();  // a petal arrives
  void showTransformToBomb();
  void throwBomb();

 protected:
  void made() override;
  void onDispose() override;

 private:
  // An animation that is to be played, once or again and again with pauses.
  struct Step {
    std::string_view name;
    bool repeats = false;
  };
  void createSign();
  void createAnimal();
  void createCounter();
  void play(std::vector<Step> sequence);
  void lean(double angle, double seconds);
  void playNext();
  void playAnimation(Step step, bool hold = false);
  void playSound(std::string_view animation);
  void onThrown();
  int nextLimit() const;
  core::LiveText toolTipText();
  void onMePress();
  void onMeRelease();

  int _limit, _origLimit, _levelNum2unlock, _counter = 0;
  std::shared_ptr<platform::Image> _support;
  std::shared_ptr<platform::Armature> _boosterArmature;  // null when there is no such figure
  std::shared_ptr<AnimalChargeCounter> _chargeCounter;   // null while it's locked
  std::shared_ptr<core::ToolTip> _toolTip;               // while a finger rests on it
  std::string_view _animationState;                      // played last
  std::vector<Step> _animationSeq;                       // still to play
  std::shared_ptr<platform::Tween> _repeat, _chargeFromSoul;
};

}  // namespace game
