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
struct AnimalCharge;

// One of the animals beside the board, on its stump, and how far it is charged. Until its level is reached a
// sign stands there in its place.
class IBoosterView : public platform::Container {
 public:
  explicit IBoosterView(const AnimalCharge& charge) : charge(charge) {}

  const AnimalCharge& charge;
  double middle() const;  // of its stump, in the bar

  bool enableSounds = false, enableIdleSound = false;  // the idle sound is for one time

  void updateCounter();
  void showChargeFromSoul();  // a petal arrives
  void showTransformToBomb();
  void throwBomb(platform::Call<> thrown);  // as soon as it is ready; calls when the piece leaves its hands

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
  core::LiveText toolTipText();
  void onMePress();
  void onMeRelease();

  std::shared_ptr<platform::Image> _support;
  std::shared_ptr<platform::Armature> _boosterArmature;  // null when there is no such figure
  std::shared_ptr<AnimalChargeCounter> _chargeCounter;   // null while it's locked
  std::shared_ptr<core::ToolTip> _toolTip;               // while a finger rests on it
  std::string_view _animationState;                      // played last
  std::vector<Step> _animationSeq;                       // still to play
  platform::Call<> _thrown;
  std::shared_ptr<platform::Tween> _repeat, _chargeFromSoul;
};

}  // namespace game
