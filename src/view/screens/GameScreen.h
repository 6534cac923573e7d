#pragma once

#include "core/ui/Screen.h"
#include "platform/display/Image.h"

namespace game {

class Game;

// Where a level is played. `initObj` names it as `level`, and the chosen `boosters`.
class GameScreen : public core::Screen {
 public:
  // Which of its bars there are.
  inline static bool ENABLE_COINS = false, ENABLE_AVATAR = false, ENABLE_CASH = false, ENABLE_LIVES = false,
                     ENABLE_EXPERIENCE = false, ENABLE_TOTAL_SCORE = false, ENABLE_CURRENT_LEVEL = false;

  void show(const platform::Value& initObj = {}) override;
  void hide() override;

 private:
  bool loadAssets(int level, const std::vector<std::string>& boosters);
  void createChildren();
  void onIntroEnd();

  bool _tried = false;  // what is missing now can't be had
  std::string _backgroundName;
  std::shared_ptr<platform::Image> _background;
  std::shared_ptr<Game> _game;
};

}  // namespace game
