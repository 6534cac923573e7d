#pragma once

#include "events/GameEvent.h"
#include "platform/display/Container.h"
#include "platform/display/Image.h"

namespace game {

// The picture behind a level's board.
class Background : public platform::Container {
 public:
  inline static platform::Value BACKGROUNDS;  // pairs of last level and picture, in rising order
  static int getBackgroundForLevel(int levelNo);
  static std::string textureName(int levelNo) {
    return "back" + std::to_string(getBackgroundForLevel(levelNo));
  }

 protected:
  void made() override;

 private:
  void onStartGame(const GameEvent& event);
  void place();

  std::shared_ptr<platform::Image> _background;
};

}  // namespace game
