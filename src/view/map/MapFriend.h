#pragma once

#include "core/ui/Button.h"
#include "model/vos/FriendVO.h"
#include "platform/display/Image.h"

namespace game {

// A player's photo on the world map. A friend can be sent a life by it.
class MapFriend : public platform::Container {
 public:
  platform::Point targetPos;  // where it rests, beside its level
  explicit MapFriend(std::shared_ptr<FriendVO> friendVO) : _friend(std::move(friendVO)) {}

 protected:
  void made() override;

 private:
  void addPicture(const platform::Node& frame);
  void addGift();
  void showGift();
  void sendLife();

  std::shared_ptr<FriendVO> _friend;
  std::shared_ptr<platform::Image> _picture, _maxLives;  // `_maxLives`: no life can be sent now
  std::shared_ptr<core::Button> _sendLifeButton;
};

}  // namespace game
