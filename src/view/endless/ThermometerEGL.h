#pragma once

#include <array>
#include <string>

#include "platform/animation/TimelineClip.h"
#include "platform/time/Tweens.h"

namespace game {

class GiftBox;

// How far the player has come in an endless set: a bar with three gifts, and a mammoth whose ice melts at
// each of them.
class ThermometerEGL : public platform::Container {
 public:
  // `levelNo`: the step to play next. Before a level the bar stands there; after a won one it moves there,
  // and a gift that was reached opens.
  void playLevelCompleteAnimation(int levelNo, bool isLevelReward, bool isLevelSuccess, bool isPreLevel);
  void stopSounds();

 protected:
  void made() override;
  void onDispose() override;

 private:
  static int getFrameByLevelNo(int levelNo);
  void showGifts();
  void moveBar();
  void playMammoth(const std::string& part, void (ThermometerEGL::*then)());
  void playLevelCompleteAnimation2();
  void onMammothChanged();
  void playMammothIdleAnimation();
  void delayMammothIdleAnimation();
  void showRewardPanel();
  void later(double seconds, void (ThermometerEGL::*then)());
  void playSoundLater(const char* sound, double seconds);

  std::shared_ptr<platform::TimelineClip> _clip, _mammoth;
  std::array<std::shared_ptr<GiftBox>, 3> _gifts;
  void (ThermometerEGL::*_afterMammoth)() = nullptr;
  std::shared_ptr<platform::Tween> _nextIdle;

  int _levelNo = 1;
  int _state = 1;  // the mammoth's, from 1: one more behind each gift
  bool _isReward = false, _isSuccess = false, _isPreLevel = false;
  bool _rewardOpened = false;
};

}  // namespace game
