#include "view/friends/GiftsPanel.h"

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "controller/LoadController.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "core/utils/AlignUtil.h"
#include "core/utils/DisplayUtil.h"
#include "events/HelperEvent.h"
#include "events/OpenPanelEvent.h"
#include "events/Openings.h"
#include "model/FriendsModel.h"
#include "model/HelpersModel.h"
#include "model/UserModel.h"
#include "view/friends/GiftItem.h"
#include "view/friends/InviteFriendsPanel.h"
#include "view/friends/MessageItem.h"
#include "view/parts/BoosterToolTip.h"
#include "view/parts/GiftsNotification.h"

using namespace platform;
using core::LayoutManager;

namespace game {

void GiftsPanel::createChildren() {
  _parts.headline(*_parts.frame("support", "panels/panelBack2"),
                  Context::langManager().getLang("panel_gifts_title"));
  addTabs();
  addGifts();
  addInbox();
  if (Context::isMobile()) addToolTip();
  _parts.button("closeButton", "panels/closeButton", {*this, [this] { close(); }});
  Context::dispatcher()->on<&GiftsPanel::fillInbox>(HelperEvent::MESSAGES_CHANGE, *this);
  fillInbox();
  showTab();
  Panel::createChildren();
}

void GiftsPanel::onDispose() {
  if (_tabs) _tabs->dispose();
  Panel::onDispose();
}

void GiftsPanel::addTabs() {
  core::LangManager& lang = Context::langManager();
  auto tab = [&](const char* place, const char* label) {
    return _parts.toggle(place, "panels/tabOff", "panels/tabOn", {}, lang.getLang(label));
  };
  auto send = tab("sendTab", "panel_gifts_sendTab"), received = tab("receivedTab", "panel_gifts_receivedTab");
  _tabs = make<core::RadioGroup>(std::vector{send, received}, Call<>{*this, [this] { showTab(); }}, 0);
  LayoutManager::position(*received->container().add(make<GiftsNotification>()), "GiftsPanel.bubble");
  _parts.frame("frame", "panels/contentFrame");
}

void GiftsPanel::addGifts() {
  _toSend = add(make<Container>());
  Parts parts(*_toSend, "GiftsPanel");
  _gifts = parts.group("itemsGroup", core::Group::TILE_LAYOUT);
  auto gifts = Context::helpersModel().giftHelpers();
  for (const auto& gift : gifts)
    if (gift->name != HelpersModel::LIFE_GIFT || FriendsModel::ENABLE_LIFE_GIFT)
      _gifts->add(make<GiftItem>(gift->name));
  LayoutManager::scale(*_gifts, "GiftsPanel.itemsGroup");  // now that it has a size
  core::AlignUtil::centerMiddle(*child("frame"), *_gifts);
  if (!FriendsModel::ENABLE_LIFE_GIFT || gifts.size() != 1 || gifts[0]->name != HelpersModel::LIFE_GIFT)
    return;
  parts.picture("puff1", "panels/passedFriendPuff1");
  parts.picture("puff2", "panels/passedFriendPuff2");
}

// What a gift does is told while a finger lies on it.
void GiftsPanel::addToolTip() {
  _toolTip = add(make<BoosterToolTip>());
  _toolTip->visible(false);
  Rect panel = child("support")->boundsInParent();
  Point foot{panel.x + panel.width / 2, panel.y + (panel.height + _toolTip->height()) / 2};
  _toolTip->x = foot.x, _toolTip->y = foot.y;  // inside the panel, whose size would change else
  for (const auto& each : _gifts->children()) {
    auto& item = static_cast<GiftItem&>(*each);
    Call<> hide{*this, [this] { _toolTip->visible(false); }};
    auto show = [this, gift = item.gift, foot] {
      _toolTip->update(gift, foot, Context::userModel().nextLevel());
      _toolTip->visible(true);
    };
    core::DisplayUtil::addTouchAction(*item.child("icon"),
                                      {.onPress = {*this, show}, .onRelease = hide, .onRollOut = hide});
  }
}

void GiftsPanel::addInbox() {
  _received = add(make<Container>());
  Parts parts(*_received, "GiftsPanel");
  _list = parts.list("list");
  _messages = _list->content().add(make<core::Group>(core::Group::VERTICAL_LAYOUT, 6));
  _txtNoMessages = parts.text("txtNoMessages", Context::langManager().getLang("panel_gifts_noMessages"));
  auto ask = [] {
    Context::dispatcher()->send(OpenPanelEvent::INVITE_FRIENDS_PANEL,
                                {.initObj = with(FriendsRequest{.askGift = true})});
  };
  if (InviteFriendsPanel::isOffered())
    _askButton = parts.button("askButton", "panels/okButton", {*this, ask}, "button_askGift");
  showAsEmpty(false);
}

// The chosen tab lies over the frame's edge, the other one below it. Asks for new gifts, too.
void GiftsPanel::showTab() {
  Context::loadController().loadFBData();
  bool isSending = _tabs->selectedIndex() == 0;
  for (int i = 0; i < 2; ++i) {
    auto tab = _tabs->getButtonAt(i);
    indexOf(*tab, 1);
    if (tab->isSelected()) add(tab);
  }
  _toSend->visible(isSending);
  _received->visible(!isSending);
}

// A player who has signed out meanwhile keeps the list that he sees.
void GiftsPanel::fillInbox() {
  if (!Context::isFBConnected()) return;
  const auto& messages = Context::helpersModel().messages();
  showAsEmpty(messages.empty());
  if (std::exchange(_shown, messages) == messages) return;  // a finger may lie on a message
  _messages->removeAll(true);
  for (const auto& message : messages) _messages->add(make<MessageItem>(message));
  _list->position(_list->position());
}

void GiftsPanel::showAsEmpty(bool isEmpty) {
  _txtNoMessages->visible(isEmpty);
  if (_askButton) _askButton->visible(isEmpty);
}

}  // namespace game
