#pragma once

#include "platform/animation/Armature.h"
#include "platform/display/Container.h"

namespace game {

// Clouds that close over the screen while it changes or loads, and open again. Before their own pictures are
// there, nothing is covered.
class LoadingIndicator : public platform::Container {
 public:
  void show(platform::Call<> callback = {});  // runs when all is covered; at once when it is, or can't be
  void hide();

 protected:
  void onDispose() override;

 private:
  using Animation = std::shared_ptr<platform::Armature>;
  static bool hasAnimation(std::string_view name);
  Animation addClouds(bool mirrored);
  void onClouds(const platform::Armature::Played& played);
  void onClosed();
  void showSpinner();
  void clear();

  Animation _leftClouds, _rightClouds, _spinner;
  platform::Call<> _callback;
  bool _closing = false, _hideInProgress = false;
};

}  // namespace game
