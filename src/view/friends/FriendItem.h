#pragma once

#include <memory>
#include <string>

#include "model/vos/FriendVO.h"
#include "platform/display/Image.h"
#include "platform/display/Touch.h"
#include "view/parts/Parts.h"

namespace game {

// A friend in a list. A touch anywhere on the item chooses him, or no longer.
class FriendItem : public platform::Container {
 public:
  static constexpr platform::EventType<> CHANGE{"change"};  // by a touch
  static constexpr int TOUCH_THRESHOLD = 16;                // a finger that goes further scrolls the list

  const std::string& userId() const { return _friend->userId; }
  const std::string& username() const { return _friend->username; }
  // A disabled friend counts as selected, so that "select all" is ticked when all others are chosen.
  bool isSelected() const { return isDisabled || _isChosen; }
  void isSelected(bool value);
  bool isChosen() const { return !isDisabled && _isChosen; }

  const bool isDisabled;

 protected:
  FriendItem(std::shared_ptr<FriendVO> person, const std::string& layout, bool disabled = false)
      : isDisabled(disabled), parts(*this, layout), _friend(std::move(person)) {}
  void made() override;  // the paper with the photo; derived items add the rest

  const Parts parts;

 private:
  void onTouch(const platform::TouchEvent& event);

  std::shared_ptr<FriendVO> _friend;
  std::shared_ptr<platform::Image> _check;
  bool _isChosen = false;
};

}  // namespace game
