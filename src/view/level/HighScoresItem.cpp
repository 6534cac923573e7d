#include "view/level/HighScoresItem.h"

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "core/managers/LangManager.h"
#include "core/managers/PopUpManager.h"
#include "core/utils/DisplayUtil.h"
#include "core/utils/StringUtil.h"
#include "events/UserEvent.h"
#include "model/FriendsModel.h"
#include "model/UserModel.h"

using namespace platform;

namespace game {

void HighScoresItem::made() {
  Container::made();
  int score = Context::friendsModel().getBestScore(_friend->userId, _level);
  bool isPlayer = _friend->userId == Context::userModel().userId();
  Parts parts(*this, isPlayer && score > 0 ? "HighScoresItemActive" : "HighScoresItem");
  parts.picture("support", isPlayer && score > 0 ? "panels/scoreCardActive" : "panels/scoreCard");
  _picture = parts.picture("picture", "anonymous");
  Parts::photo(_picture, _friend->photoPath);
  parts.text("txtRank", std::to_string(_place));  // on the photo's corner
  parts.text("txtName", _friend->username);
  if (score > 0) parts.text("txtScore", core::StringUtil::compressNumber(score));
  if (score == 0) {
    if (!Context::isMobile())  // on phones the button is large enough to tell it
      parts.text("txtInvite", Context::langManager().getLang("highScores_invite"));
    _inviteButton = parts.button("inviteButton", "bars/addButton2", {*this, [this] { invite(); }});
    core::DisplayUtil::addTouchAction(*_picture, {.onPress = {*this, [this] { invite(); }}});
  } else if (!isPlayer && FriendsModel::ENABLE_LIFE_GIFT) {
    addLifeButton(parts);
  }
}

void HighScoresItem::addLifeButton(const Parts& parts) {
  _lifeButton = parts.button("sendLifeButton", "panels/sendLifeButton", {*this, [this] { sendLife(); }});
  _maxLives = parts.picture("maxLivesButton", "panels/maxLivesButton");
  core::DisplayUtil::addTouchAction(*_picture, {.onPress = {*this, [this] { sendLife(); }}});
  Context::dispatcher()->on<&HighScoresItem::showLifeButton>(UserEvent::FRIENDS_LIVES_SENT, *this);
  showLifeButton();
  if (Context::isMobile()) return;
  Context::popUpManager().assignToolTip(Context::langManager().getLang("tooltip_sendLife", _friend->username),
                                        *_lifeButton);
  Parts::tip(*_maxLives, "tooltip_maxLives");
}

void HighScoresItem::showLifeButton() {
  bool canSend = Context::friendsModel().canSendLife(*_friend);
  _lifeButton->visible(canSend);
  _maxLives->visible(!canSend);
  _picture->touchable = canSend;
}

void HighScoresItem::sendLife() { Context::friendsModel().sendLife({_friend->userId}); }

void HighScoresItem::invite() {
  Context::friendsModel().invite({_friend->userId});
  _inviteButton->visible(!_friend->invitationSent);
  _picture->touchable = !_friend->invitationSent;
}

}  // namespace game
