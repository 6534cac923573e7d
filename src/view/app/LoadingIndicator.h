#pragma once

#include "platform/animation/Armature.h"
#include "platform/display/Container.h"
#include "platform/time/Tweens.h"

namespace game {

// Clouds that close over the screen while it changes or loads, and open again. They keep touches off from the
// moment when they begin to close. Nothing is covered before their own pictures are loaded.
class LoadingIndicator : public platform::Container {
 public:
  // The callback runs when the clouds are closed, or at once when they have no pictures yet. While they
  // close, a new callback takes the place of the last one.
  void show(platform::Call<> callback = {});
  void hide();
  bool covers() const { return _leftClouds && !_hideInProgress; }  // or begins to
  Node* hitTest(platform::Point local) override { return covers() ? this : Container::hitTest(local); }

 protected:
  void onDispose() override;

 private:
  using Animation = std::shared_ptr<platform::Armature>;
  static bool hasAnimation(std::string_view name);
  void addAll();
  void play(const char* animation);
  void place();
  void onClouds(const platform::Armature::Played& played);
  void onClosed();
  void showSpinner();
  void clear();

  Animation _leftClouds, _rightClouds, _spinner;
  platform::Call<> _callback;
  bool _closing = false, _hideInProgress = false;
  std::shared_ptr<platform::Tween> _clearing;  // after the clouds have opened
};

}  // namespace game
