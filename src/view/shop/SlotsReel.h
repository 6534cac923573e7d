#pragma once

#include "platform/audio/Audio.h"
#include "platform/display/Container.h"
#include "platform/display/Image.h"

namespace game {

// One reel of the slot machine.
class SlotsReel : public platform::Container {
 public:
  static constexpr int FIRST_SYMBOL = 5;            // before the first spin
  explicit SlotsReel(int index) : _index(index) {}  // each stops later than the one before it

  void spin(int symbol, const platform::Call<>& onComplete = {});

 protected:
  void made() override;
  void onDispose() override;

 private:
  void show(int symbol);
  void run();
  void stop();

  int _index, _result = FIRST_SYMBOL;
  platform::Call<> _onComplete;
  platform::Rect _window;
  std::shared_ptr<platform::Image> _symbol, _effect;
  std::shared_ptr<platform::Channel> _noise;
};

}  // namespace game
