#pragma once

#include <string>

#include "core/ui/Button.h"
#include "core/ui/Panel.h"
#include "platform/display/Image.h"

namespace game {

// Advertises another game of the same makers: the next one of the list each time.
class CrossPromotionPanel : public core::Panel {
 protected:
  void createChildren() override;

 private:
  void showGame(const platform::Value& game);
  void onPlay();

  inline static int _currentGameIndex = 0;
  std::string _link;
  std::shared_ptr<platform::Image> _picture;
  std::shared_ptr<core::Button> _playButton;
};

}  // namespace game
