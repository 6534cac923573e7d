#include "view/friends/MessageItem.h"

#include <utility>

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LangManager.h"
#include "core/managers/PopUpManager.h"
#include "core/utils/StringUtil.h"
#include "events/HelperEvent.h"
#include "events/LifeEvent.h"
#include "model/FriendsModel.h"
#include "model/HelpersModel.h"
#include "util/ReadableName.h"
#include "view/parts/Parts.h"

using namespace platform;

namespace game {

void MessageItem::made() {
  Container::made();
  core::LangManager& lang = Context::langManager();
  Parts parts(*this, "MessageItem");
  parts.frame("support", "panels/listItemBg");
  auto sender = Context::friendsModel().getFriendById(_message->senderId);
  Parts::photo(parts.picture("picture", "anonymous"), sender ? sender->photoPath : "");
  parts.picture("icon", "helpers/" + _message->gift);
  std::string gift = lang.getLang("helper_" + _message->gift);
  parts.text("txtMessage", lang.getLang("panel_gifts_message", readableName(_message->senderName), gift));
  parts.text("txtQuestion", lang.getLang("panel_gifts_question"));
  _button = parts.button("button", "panels/smallGreenButton", {});
  parts.label(*_button, lang.getLang("button_accept"));
  _button->effects.disabled.reset();
  updateButton();
  for (const auto& change : {HelperEvent::COOLDOWN_TICK, HelperEvent::HELPERS_DATA_CHANGE})
    Context::dispatcher()->on<&MessageItem::updateButton>(change, *this);
  Context::dispatcher()->on<&MessageItem::updateButton>(LifeEvent::LIVES_CHANGE, *this);
}

void MessageItem::updateButton() {
  core::LangManager& lang = Context::langManager();
  const HelpersModel& model = Context::helpersModel();
  std::string_view tip;
  find("txtQuestion")->visible(!_message->accepted);
  if (_message->accepted) {
    auto sender = Context::friendsModel().getFriendById(_message->senderId);
    bool canSend =
        _message->gift != HelpersModel::LIFE_GIFT || (sender && Context::friendsModel().canSendLife(*sender));
    show(lang.getLang("button_sendBack"), "panels/smallBrownButton",
         canSend ? &MessageItem::sendBack : nullptr);
    if (!canSend) tip = "tooltip_maxLives";
  } else if (model.maxReached(_message->gift)) {
    show(lang.getLang("button_maxReached"));
    tip = "tooltip_maxReached";
  } else if (int seconds = model.getCooldown(_message->gift); seconds > 0) {
    show(core::StringUtil::mmssFormatTime(seconds));
  } else {
    show(lang.getLang("button_accept"), "panels/smallGreenButton", &MessageItem::accept);
  }
  if (std::exchange(_tip, tip) == tip) return;  // each second: the player may be reading it
  Context::popUpManager().clearToolTip(*_button);
  if (!tip.empty()) Parts::tip(*_button, tip);
}

// Without a function the button can't be pressed: it is grey, but can be read.
void MessageItem::show(const std::string& label, const char* skin, void (MessageItem::*press)()) {
  _button->skin(core::Button::UP_STATE,
                Context::assetsManager().getTexture(press ? skin : "panels/smallGreyButton"));
  _button->label(label);
  _button->isEnabled(press);
  if (press) _button->action = {*this, [this, press] { (this->*press)(); }};
}

void MessageItem::accept() {
  if (!Context::isFBConnected()) return;
  Context::helpersModel().acceptGift(_message->gift, _message->requestId);
  updateButton();
}

// The model takes the message away, and the inbox is built anew.
void MessageItem::sendBack() { Context::helpersModel().sendGiftBack(_message); }

}  // namespace game
