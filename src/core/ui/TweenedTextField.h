#pragma once

#include <string>

#include "platform/display/TextField.h"

namespace core {

class SoundsManager;

// Counts the whole number in a text field up or down to its new value.
class TweenedTextField : public platform::Owner {
 public:
  enum DelayType {
    FIXED_DELAY,    // every count lasts as long
    VARIABLE_DELAY  // it lasts so long for each unit
  };
  static constexpr double VARIABLE_TWEEN_DURATION = 0.003, FIXED_TWEEN_DURATION = 0.7;  // seconds

  using Transform = std::string (*)(int);
  // `duration` 0 = the one above that belongs to the type. `transform` writes the number, `complete` runs
  // after each count.
  TweenedTextField(std::shared_ptr<platform::TextField> txt, DelayType delayType = VARIABLE_DELAY,
                   double duration = 0, Transform transform = nullptr, platform::Call<> complete = {});

  int text() const { return _currentValue; }  // what is shown, also on the way
  void text(int value) { setQueuedText(value); }
  std::shared_ptr<platform::Tween> setQueuedText(int value);
  void initialText(int value);  // at once
  void clear();
  void setEasing(platform::Ease easing) { _easing = easing; }
  void setSound(std::string countSound, SoundsManager& soundManager);  // at each step
  platform::TextField& targetTextField() const { return *_txt; }

 private:
  void show(double value);

  std::shared_ptr<platform::TextField> _txt;
  DelayType _delayType;
  double _duration;
  Transform _transform;
  platform::Call<> _complete;
  platform::Ease _easing = platform::ease::linear;
  std::string _countSound;
  SoundsManager* _soundManager = nullptr;
  int _currentValue = 0;
  double _moving = 0;
  std::shared_ptr<platform::Tween> _tween;
};

}  // namespace core
