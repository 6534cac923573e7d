#pragma once

#include <memory>

#include "platform/animation/TimelineClip.h"

namespace game {

// Plays one scene of the clip "LevelIntro" over the game, and calls when its character is through.
class LevelIntroAnim : public platform::Owner {
 public:
  // `frames`: after so many it is over in any case.
  LevelIntroAnim(int introNo, int frames, platform::Call<> callback)
      : _introNo(introNo), _totalFrames(frames), _callback(std::move(callback)) {}

 protected:
  void made() override;
  void onDispose() override;

 private:
  void place();
  void complete();

  int _introNo, _totalFrames;
  platform::Call<> _callback;
  std::shared_ptr<platform::TimelineClip> _clip;
};

}  // namespace game
