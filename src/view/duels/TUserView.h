#pragma once

#include "platform/display/Container.h"
#include "platform/display/Image.h"
#include "platform/display/TextField.h"

namespace game {

class FriendVO;

// A seat in a tournament's brackets, as the start panel's layout places it: a player, or the wait for one.
class TUserView : public platform::Container {
 public:
  explicit TUserView(int seat) : _seat(std::to_string(seat)) {}

  void showAvatar(const std::shared_ptr<FriendVO>& vo);  // null: the seat stays empty
  bool isWaiting() const { return _indicator->visible(); }
  void isWaiting(bool value) { _indicator->visible(value); }
  platform::Point place() const { return {_picture->x, _picture->y}; }

 protected:
  void made() override;

 private:
  std::string _seat;
  std::shared_ptr<platform::Image> _picture, _indicator;
  std::shared_ptr<platform::TextField> _name;
};

}  // namespace game
