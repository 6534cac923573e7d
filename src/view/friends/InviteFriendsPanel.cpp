#include "view/friends/InviteFriendsPanel.h"

#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "controller/LoadController.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "core/utils/ArrayUtil.h"
#include "core/utils/DisplayUtil.h"
#include "events/OpenPanelEvent.h"
#include "model/FriendsModel.h"
#include "model/HelpersModel.h"
#include "model/UserModel.h"
#include "platform/base/Utf8.h"
#include "util/ReadableName.h"
#include "view/friends/InviteFriendItem.h"

using namespace platform;

namespace game {

bool InviteFriendsPanel::isOffered() {
  const Value& rule = Context::config()["SHOW_INVITE"];
  return rule.isMap() && rule["afterLevel"].whole() <= Context::userModel().getMaxCompletedLevel();
}

void InviteFriendsPanel::open() {
  if (Context::friendsModel().invitedFriends().empty())
    Context::callsMap().inviteFriends();
  else
    Context::dispatcher()->send(OpenPanelEvent::INVITE_FRIENDS_PANEL);
}

void InviteFriendsPanel::createChildren() {
  if (!Context::loadController().FBDataLoaded()) Context::loadController().loadFBData();
  _request = argsOf<FriendsRequest>(initObj);
  core::LangManager& lang = Context::langManager();
  bool isGift = !_request.gift.empty();
  std::string texts = isGift ? "panel_sendGift" : _request.askGift ? "panel_askGift" : "panel_inviteFriends";
  addFrame(lang.getLang(texts + "_title"),
           lang.getLang(texts + "_subtitle", isGift ? lang.getLang("helper_" + _request.gift) : ""));
  addSearch();
  addConfirmButton(isGift             ? "button_sendGiftAll"
                   : _request.askGift ? "button_askGift"
                                      : "button_inviteAll",
                   isGift ? "icons/gift" : "");
  FriendsPanel::createChildren();
}

void InviteFriendsPanel::addSearch() {
  parts.frame("searchBox", "panels/searchBox");
  core::TextStyle style = core::LayoutManager::askStyle("InviteFriendsPanel.txtSearch");
  auto format = core::DisplayUtil::createTextFieldFromStyle(style)->format();
  _search = add(make<TextInput>(style.width, style.height, format,
                                Context::langManager().getLang("panel_inviteFriends_search") + " "));
  _search->name = "txtSearch";
  _search->x = style.x, _search->y = style.y;
  _search->on<&InviteFriendsPanel::layOutSoon>(TextInput::CHANGE, *this);
  _search->on<&InviteFriendsPanel::onSearchBegin>(TextInput::FOCUS_IN, *this);
  Context::stage().on<&InviteFriendsPanel::onKey>(KeyEvent::KEY_DOWN, *this);
}

// Either key brings other friends when there are too many to show all.
void InviteFriendsPanel::onKey(const KeyEvent& event) {
  constexpr int backspace = 8, deletion = 46;
  if (event.key.code == backspace || event.key.code == deletion) layOutSoon();
}

void InviteFriendsPanel::onSearchBegin() {
  _search->text("");
  layOut();
}

void InviteFriendsPanel::layOutSoon() {
  machine().clock.cancel(_layout);
  _layout = machine().clock.after(0.033, {*this, [this] { layOut(); }});
}

FriendsPanel::Items InviteFriendsPanel::makeItems() const {
  const FriendsModel& friends = Context::friendsModel();
  Items items;
  for (const auto& each : _request.gift.empty() ? friends.invitedFriends() : friends.allFriends())
    items.push_back(make<InviteFriendItem>(each));
  return items;
}

// At most MAX_FRIENDS of them, drawn by chance, in the order of their names. The search may have letters that
// names are shown without, and the four kinds of I are one, whatever the language.
FriendsPanel::Items InviteFriendsPanel::choose(Items shuffled) const {
  auto folded = [](const std::string& name) { return lowerCase(upperCase(name)); };
  std::string search = folded(readableName(_search->text()));
  std::erase_if(shuffled, [&](const auto& item) { return !folded(item->username()).starts_with(search); });
  if (shuffled.size() > CallsMap::MAX_FRIENDS) shuffled.resize(CallsMap::MAX_FRIENDS);
  Items shown = core::ArrayUtil::getUniqueArrayByProperty(shuffled, &FriendItem::userId);
  std::ranges::stable_sort(shown, {}, &FriendItem::username);
  return shown;
}

void InviteFriendsPanel::onConfirm(const std::vector<std::string>& friendIds) {
  if (_request.gift.empty())
    Context::friendsModel().invite(friendIds);
  else if (_request.gift == HelpersModel::LIFE_GIFT)
    Context::friendsModel().sendLife(friendIds);
  else
    Context::callsMap().sendGifts(_request.gift, give(friendIds));
}

}  // namespace game
