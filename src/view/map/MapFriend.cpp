#include "view/map/MapFriend.h"

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "core/managers/PopUpManager.h"
#include "core/utils/DisplayUtil.h"
#include "events/UserEvent.h"
#include "model/FriendsModel.h"
#include "model/UserModel.h"
#include "view/parts/Parts.h"

using namespace core;
using namespace platform;

namespace game {

void MapFriend::made() {
  Container::made();
  addPicture(*add(make<Image>(Context::assetsManager().getTexture("mapFriend"))));
  if (_friend->userId != Context::userModel().userId() && FriendsModel::ENABLE_LIFE_GIFT) addGift();
}

void MapFriend::addPicture(const Node& frame) {
  AssetsManager& assets = Context::assetsManager();
  _picture = add(make<Image>(assets.getTexture("anonymous")));
  AlignUtil::fit(frame, *_picture, true, LayoutManager::ask("MapFriend.picture.fit").number(1));
  AlignUtil::centerMiddle(frame, *_picture);
  if (Context::isFBConnected()) assets.loadPhoto(_friend->photoPath, _picture);
}

void MapFriend::addGift() {
  Parts parts(*this, "MapFriend");
  _sendLifeButton = parts.button("sendLifeButton", "panels/sendLifeButton", {*this, [this] { sendLife(); }});
  _maxLives = parts.picture("maxLivesButton", "panels/maxLivesButton");
  DisplayUtil::addTouchAction(*_picture, {.onPress = {*this, [this] { sendLife(); }}});
  Context::dispatcher()->on<&MapFriend::showGift>(UserEvent::FRIENDS_LIVES_SENT, *this);
  showGift();
  if (Context::isMobile()) return;
  auto text = [this] {
    const char* key = _sendLifeButton->visible() ? "tooltip_sendLife" : "tooltip_maxLives";
    return Context::langManager().getLang(key, _friend->username);
  };
  for (Node* target : {(Node*)_picture.get(), (Node*)_sendLifeButton.get(), (Node*)_maxLives.get()})
    Context::popUpManager().assignToolTip(
        {*this, text}, *target,
        {.align = std::string(AlignUtil::ALIGN_RIGHT_BOTTOM), .offset = Point{0, 10}});
}

void MapFriend::showGift() {
  bool canSend = Context::friendsModel().canSendLife(*_friend);
  _sendLifeButton->visible(canSend);
  _maxLives->visible(!canSend);
  _picture->handCursor = canSend;
}

void MapFriend::sendLife() {
  if (!Context::friendsModel().canSendLife(*_friend)) return;
  Context::friendsModel().sendLife({_friend->userId});
  showGift();
}

}  // namespace game
