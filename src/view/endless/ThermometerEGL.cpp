#include "view/endless/ThermometerEGL.h"

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/SoundsManager.h"
#include "core/utils/MathUtil.h"
#include "events/OpenPanelEvent.h"
#include "events/Openings.h"
#include "model/EndGameLoopModel.h"
#include "platform/Machine.h"
#include "platform/display/TextField.h"
#include "util/AnimationManager.h"
#include "util/ClipUtils.h"
#include "view/endless/GiftBox.h"

using namespace platform;

namespace game {
namespace {

// The clip's frames for the steps up to each gift, and for the steps behind the last one.
struct Frames {
  int startFrame, delta;
};
constexpr Frames THERMOMETER_FRAMES[] = {{0, 14}, {15, 33}, {49, 43}, {93, 7}};

constexpr const char* SOUNDS[] = {"eglEggHatch", "eglBirdFly", "eglEggsShake", "eglBarFill"};

std::string stateName(int state) { return "state" + std::to_string(state); }
void playSound(const char* sound) { Context::soundsManager().playSound(sound); }

}  // namespace

void ThermometerEGL::made() {
  Container::made();
  _clip = Context::assetsManager().createTimelineAnimation("thermometer", "egl");
  if (!_clip) return;
  add(_clip);
  _mammoth = std::dynamic_pointer_cast<TimelineClip>(ClipUtils::getClipElement(_clip.get(), "mc"));
  if (_mammoth)
    _mammoth->on(TimelineClip::COMPLETE, {*this, [this] {
                                            if (auto then = std::exchange(_afterMammoth, nullptr))
                                              (this->*then)();
                                          }});
  const auto& levels = Context::endGameLoopModel().rewardLevels();
  for (size_t i = 0; i < _gifts.size(); ++i) {
    int number = int(i) + 1;
    _gifts[i] = make<GiftBox>(*this, *_clip, number);
    auto label = ClipUtils::getClipElement(_clip.get(), "txtLevel" + std::to_string(number));
    if (auto text = std::dynamic_pointer_cast<TextField>(label); text && i < levels.size())
      text->text(std::to_string(levels[i]));
  }
}

void ThermometerEGL::onDispose() {
  for (auto& gift : _gifts)
    if (gift) gift->dispose();
  Container::onDispose();
}

int ThermometerEGL::getFrameByLevelNo(int levelNo) {
  auto band = Context::endGameLoopModel().getLevelRewardParamsByLevelNo(levelNo);
  const Frames& frames =
      THERMOMETER_FRAMES[std::min<size_t>(size_t(band.index), std::size(THERMOMETER_FRAMES) - 1)];
  int64_t steps = levelNo - band.startLevelNo;
  return frames.startFrame + int(steps * frames.delta / (band.delta() + 1));
}

void ThermometerEGL::playLevelCompleteAnimation(int levelNo, bool isLevelReward, bool isLevelSuccess,
                                                bool isPreLevel) {
  _levelNo = levelNo;
  _isReward = isLevelReward, _isSuccess = isLevelSuccess, _isPreLevel = isPreLevel;
  int reached = Context::endGameLoopModel().getLevelRewardParamsByLevelNo(levelNo).index;
  _state = std::min(reached, int(_gifts.size())) + 1;  // the data may know of more
  if (!_clip) return onMammothChanged();
  showGifts();
  moveBar();
  if (_mammoth) _mammoth->stop(stateName(_isReward ? _state - 1 : _state));
}

// Gifts that are still to be reached, and the one that is about to open.
void ThermometerEGL::showGifts() {
  for (int i = 0; i < int(_gifts.size()); ++i)
    if (auto& view = _gifts[size_t(i)]->view) view->visible(_state <= i + 1 + _isReward);
}

void ThermometerEGL::moveBar() {
  int frame = getFrameByLevelNo(_levelNo);
  if (!_isSuccess) {
    _clip->stop(frame);
    return later(0.5, &ThermometerEGL::playLevelCompleteAnimation2);
  }
  AnimationManager::playEaseBack(*_clip, getFrameByLevelNo(std::max(_levelNo - 1, 1)), frame, 1,
                                 _isReward ? 1 : 0.5, {*this, [this] { playLevelCompleteAnimation2(); }});
  if (!_isReward) return;
  playSound("eglBarFill");
  playSoundLater("eglEggHatch", 2.4);
  playSoundLater("eglBirdFly", 2.4 + 2.5);
}

void ThermometerEGL::playMammoth(const std::string& part, void (ThermometerEGL::*then)()) {
  _afterMammoth = then;
  _mammoth->playOnce(part, false);
}

// The ice melts.
void ThermometerEGL::playLevelCompleteAnimation2() {
  if (!_mammoth || !_isReward) return onMammothChanged();
  playMammoth(std::to_string(_state - 1) + "to" + std::to_string(_state), &ThermometerEGL::onMammothChanged);
}

void ThermometerEGL::onMammothChanged() {
  if (!_mammoth) {  // the gift comes without the clip, too
    if (_isReward) showRewardPanel();
    return;
  }
  playMammothIdleAnimation();
  if (!_isSuccess && !_isPreLevel) AnimationManager::showShakeAnimation(*_mammoth);
  if (_isReward)
    later(Context::endGameLoopModel().iceMeltDelayBeforeGiftBox, &ThermometerEGL::showRewardPanel);
}

void ThermometerEGL::playMammothIdleAnimation() {
  if (!_rewardOpened && _state < 4) playSound("eglEggsShake");
  if (!_isSuccess && !_isPreLevel) return _mammoth->stop(stateName(_state));
  playMammoth(stateName(_state), &ThermometerEGL::delayMammothIdleAnimation);
}

void ThermometerEGL::delayMammothIdleAnimation() {
  const auto& range = Context::endGameLoopModel().mammothIdleDelayRange;
  double pause = range.size() < 2 ? core::MathUtil::randomInt(3, 8)
                                  : core::MathUtil::randomInt(int(range[0]), int(range[1]));
  _nextIdle = machine().tweens.after(pause, {*this, [this] { playMammothIdleAnimation(); }});
}

void ThermometerEGL::stopSounds() {
  _rewardOpened = true;
  if (_nextIdle) _nextIdle->kill();
  for (const char* sound : SOUNDS) Context::soundsManager().stopSound(sound);
}

void ThermometerEGL::showRewardPanel() {
  stopSounds();
  int number = _state - 1;
  LoopReward reward{.levelNo = _levelNo, .giftBoxNo = number};
  const auto& gift = _gifts[size_t(number - 1)];
  if (auto view = gift ? gift->view : nullptr) {
    Rect box = view->bounds(view.get());
    reward.gp = view->toStage({box.x + box.width / 2, box.y + box.height / 2});
    view->visible(false);
  }
  Context::dispatcher()->send(OpenPanelEvent::REWARD_PANEL_EGL, {.initObj = with(reward)});
}

void ThermometerEGL::later(double seconds, void (ThermometerEGL::*then)()) {
  machine().tweens.after(seconds, {*this, [this, then] { (this->*then)(); }});
}

void ThermometerEGL::playSoundLater(const char* sound, double seconds) {
  machine().tweens.after(seconds, {*this, [sound] { playSound(sound); }});
}

}  // namespace game
