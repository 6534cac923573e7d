#pragma once

#include "platform/animation/Armature.h"
#include "platform/display/Container.h"
#include "platform/time/Tweens.h"

namespace game {

// Clouds that close over the screen while it changes or loads, and open again. From the moment when they
// begin to close nobody presses anything below them. Before their own pictures are there, nothing is covered.
class LoadingIndicator : public platform::Container {
 public:
  // The callback runs when all is covered; at once when it is, or can't be. While they close, a new callback
  // takes the place of the last one.
  void show(platform::Call<> callback = {});
  void hide();
  bool covers() const { return _leftClouds && !_hideInProgress; }  // or is about to
  Node* hitTest(platform::Point local) override { return covers() ? this : Container::hitTest(local); }

 protected:
  void onDispose() override;

 private:
  using Animation = std::shared_ptr<platform::Armature>;
  static bool hasAnimation(std::string_view name);
  void addAll();
  void play(const char* animation);
  Animation addClouds(bool mirrored);
  void onClouds(const platform::Armature::Played& played);
  void onClosed();
  void showSpinner();
  void clear();

  Animation _leftClouds, _rightClouds, _spinner;
  platform::Call<> _callback;
  bool _closing = false, _hideInProgress = false;
  std::shared_ptr<platform::Tween> _clearing;  // after they have opened
};

}  // namespace game
