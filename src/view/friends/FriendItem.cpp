#include "view/friends/FriendItem.h"

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/SoundsManager.h"

using namespace platform;

namespace game {

void FriendItem::made() {
  Container::made();
  parts.frame("support", "panels/listItemBg");
  Parts::photo(parts.picture("picture", "anonymous"), _friend->photoPath);
  if (!isDisabled) _check = parts.picture("check", "panels/uncheckedBoxBlank");
  on<&FriendItem::onTouch>(TouchEvent::TOUCH, *this);
}

void FriendItem::isSelected(bool value) {
  if (isDisabled) return;
  _isChosen = value;
  _check->region(
      Context::assetsManager().getTexture(value ? "panels/checkedBox" : "panels/uncheckedBoxBlank"));
}

void FriendItem::onTouch(const TouchEvent& event) {
  const Touch* touch = event.on(*this, Phase::ended);
  if (isDisabled || !touch || int(touch->distance()) > TOUCH_THRESHOLD) return;
  isSelected(!_isChosen);
  Context::soundsManager().playSound("selection");
  send(CHANGE);
}

}  // namespace game
