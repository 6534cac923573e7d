#pragma once

#include <memory>

#include "model/vos/FriendVO.h"
#include "view/parts/Parts.h"

namespace game {

// A row of the strip: what a friend, or the player, has reached on the level. The friend can be sent a life;
// one who doesn't play yet can be invited.
class HighScoresItem : public platform::Container {
 public:
  HighScoresItem(int place, std::shared_ptr<FriendVO> person, int level)
      : _place(place), _friend(std::move(person)), _level(level) {}

 protected:
  void made() override;

 private:
  void addLifeButton(const Parts& parts);
  void showLifeButton();
  void sendLife();
  void invite();

  int _place;
  std::shared_ptr<FriendVO> _friend;
  int _level;
  std::shared_ptr<platform::Image> _picture, _maxLives;
  std::shared_ptr<core::Button> _lifeButton, _inviteButton;
};

}  // namespace game
