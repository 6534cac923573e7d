#include "view/friends/FriendsPanel.h"

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "controller/SetupMap.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "core/utils/ArrayUtil.h"
#include "events/UserEvent.h"
#include "model/DailyBonusModel.h"

using namespace platform;
using core::LayoutManager;

namespace game {

void FriendsPanel::addFrame(const std::string& title, const std::string& subtitle) {
  parts.headline(*parts.frame("support", "panels/panelBack2"), title);
  parts.text("txtSubtitle", subtitle);
  parts.button("closeButton", "panels/closeButton", {*this, [this] { close(); }});
  _list = parts.list("list");
  const Value measures = LayoutManager::ask(_layout + ".list");
  _grid = _list->content().add(make<core::Group>(core::Group::TILE_LAYOUT, measures["gap"].number(0)));
  _grid->requestedColumns(measures["columns"].whole(1));
  _selectAll =
      parts.toggle("selectAll", "panels/uncheckedBoxBlank", "panels/checkedBox",
                   {*this, [this] { selectAll(); }}, Context::langManager().getLang("button_selectAll"));
}

void FriendsPanel::addConfirmButton(const std::string& label, const std::string& icon) {
  _confirmButton = parts.button("okButton", "panels/okButton", {*this, [this] { confirm(); }}, label);
  if (icon.empty()) return;
  _confirmButton->labelStyle(core::Button::UP_STATE,
                             LayoutManager::askStyle(_layout + ".okButton.labelByIcon"));
  core::Button::addIcon(*_confirmButton, Context::assetsManager().getTexture(icon),
                        core::AlignUtil::ALIGN_LEFT_MIDDLE,
                        LayoutManager::askPoint(_layout + ".okButton.icon").value_or(Point()), 0.6);
}

void FriendsPanel::createChildren() {
  Context::dispatcher()->on<&FriendsPanel::rebuild>(UserEvent::FRIENDS_CHANGE, *this);
  rebuild();
  Panel::createChildren();
}

void FriendsPanel::onDispose() {
  for (const auto& item : _items) item->dispose();
  Panel::onDispose();
}

void FriendsPanel::rebuild() {
  for (const auto& item : _items) item->dispose();
  _items = makeItems();
  for (const auto& item : _items) item->on<&FriendsPanel::showSelection>(FriendItem::CHANGE, *this);
  layOut();
  _selectAll->setSelected(SetupMap::SELECT_ALL_FRIENDS);
  selectAll();
}

void FriendsPanel::layOut() {
  _grid->removeAll();
  _shown = choose(core::ArrayUtil::shuffle(_items));
  for (const auto& item : _shown) _grid->add(item);
  _list->position(0);
  showSelection();
}

void FriendsPanel::selectAll() {
  for (const auto& item : _shown) item->isSelected(_selectAll->isSelected());
  showSelection();
}

void FriendsPanel::showSelection() {
  auto isSelected = [](const auto& item) { return item->isSelected(); };
  auto isChosen = [](const auto& item) { return item->isChosen(); };
  _selectAll->setSelected(std::ranges::all_of(_shown, isSelected));
  _confirmButton->isEnabled(std::ranges::any_of(_shown, isChosen));
}

void FriendsPanel::confirm() {
  std::vector<std::string> ids;
  for (const auto& item : _shown)
    if (item->isChosen()) ids.push_back(item->userId());
  onConfirm(ids);
  close();
}

void FriendsPanel::close(Call<> onClose) {
  Panel::close(std::move(onClose));
  DailyBonusModel& bonus = Context::dailyBonusModel();
  machine().clock.after(0.1, {bonus, [&bonus] { bonus.tryDailyBonus(); }});
}

}  // namespace game
