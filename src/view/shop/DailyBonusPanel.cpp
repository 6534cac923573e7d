#include "view/shop/DailyBonusPanel.h"

#include <algorithm>
#include <numeric>

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "core/managers/SoundsManager.h"
#include "core/utils/ArrayUtil.h"
#include "events/SlotsEvent.h"
#include "model/DailyBonusModel.h"
#include "model/FriendsModel.h"
#include "platform/Machine.h"

using namespace platform;
using core::AlignUtil;
using core::LayoutManager;

namespace game {

void DailyBonusPanel::createChildren() {
  _parts.headline(*_parts.frame("support", "panels/panelBack2"),
                  Context::langManager().getLang("panel_dailyBonus_title"));
  _slots = add(make<Slots>());
  LayoutManager::apply(*_slots, "DailyBonusPanel.slots");
  _slots->on<&DailyBonusPanel::onSpinStarted>(SlotsEvent::SPIN_STARTED, *this);
  _slots->on<&DailyBonusPanel::onSpinEnded>(SlotsEvent::SPIN_ENDED, *this);
  _payTable = add(make<PayTable>());
  LayoutManager::apply(*_payTable, "DailyBonusPanel.payTable");
  _amounts = {addAmount("Total", "panel_dailyBonus_totalBonus"),
              addAmount("Return", "panel_dailyBonus_returnBonus"),
              addAmount("Friends", "panel_dailyBonus_friendsBonus")};
  _amounts[0].number->setSound("coinsCount", Context::soundsManager());
  addDays();
  addFriends();
  _collectButton =
      _parts.button("collectButton", "panels/okButton", {*this, [this] { close(); }}, "button_collect");
  _collectButton->isEnabled(false);
  _closeButton = _parts.button("closeButton", "panels/closeButton", {*this, [this] { close(); }});
  Panel::createChildren();
}

DailyBonusPanel::Amount DailyBonusPanel::addAmount(const std::string& place, const char* label) {
  _parts.text("lbl" + place, Context::langManager().getLang(label));
  auto field = _parts.text("txt" + place, "-");
  Call<> counted{*this, [] { Context::soundsManager().playSound("coinsStop"); }};
  return {make<core::TweenedTextField>(field, core::TweenedTextField::VARIABLE_DELAY, 0.03, nullptr, counted),
          _parts.picture("icon" + place, DailyBonusModel::prizeIcon())};
}

// Today stands among the days around it; the row ends with the last day of the table.
void DailyBonusPanel::addDays() {
  int today = Context::dailyBonusModel().returnDays();
  int last = std::max(0, int(DailyBonusModel::RETURN_DAYS.size()) - RETURN_DAYS_SLOTS);
  int first = std::clamp(today - 4, 0, last);
  auto row = _parts.group("daysGroup", core::Group::HORIZONTAL_LAYOUT);
  for (int day = first + 1; day <= first + RETURN_DAYS_SLOTS; ++day) {
    auto box = make<Container>();
    Parts parts(*box, "DailyBonusPanel");
    parts.picture("dayBox", day == today ? "panels/dayBonusItemActive" : "panels/dayBonusItem");
    parts.text("lblDay", Context::langManager().getLang("panel_dailyBonus_day"));
    parts.text("txtDay", std::to_string(day));
    row->add(box);
  }
}

// When there are more than boxes, the last box tells how many more play.
void DailyBonusPanel::addFriends() {
  auto friends = core::ArrayUtil::shuffle(Context::friendsModel().gameFriends());
  size_t others = friends.size() > FRIENDS_SLOTS ? friends.size() - (FRIENDS_SLOTS - 1) : 0;
  friends.resize(friends.size() - others);
  auto row = _parts.group("friendsGroup", core::Group::HORIZONTAL_LAYOUT);
  for (const auto& one : friends) {
    auto box = make<Container>();
    Parts parts(*box, "DailyBonusPanel");
    parts.picture("friendBox", "panels/friendBox");
    auto photo = parts.picture("friendPicture", "anonymous");
    core::AlignUtil::fit(LayoutManager::askRectangle("DailyBonusPanel.friendPicture").value_or(Rect()),
                         *photo, false);
    if (Context::isFBConnected()) Parts::photo(photo, one->photoPath);
    row->add(box);
  }
  if (!others) return;
  auto box = make<Container>();
  Parts parts(*box, "DailyBonusPanel");
  parts.picture("friendBox", "panels/friendBox");
  parts.text("txtOtherFriends", Context::langManager().getLang("panel_dailyBonus_otherFriends", int(others)));
  row->add(box);
}

void DailyBonusPanel::onSpinStarted() {
  _closeButton->isEnabled(false);
  _collectButton->isEnabled(false);
  for (const Amount& amount : _amounts) amount.number->clear();
}

// The prize, the bonus for coming back and the one for friends join the sum one after the other.
void DailyBonusPanel::award(size_t step) {
  const DailyBonusModel& bonus = Context::dailyBonusModel();
  const std::array<int, 3> won{bonus.spinBonus(), bonus.returnBonus(), bonus.friendsBonus()};
  if (step == won.size()) return onAwarded();
  const Node* from = step ? _amounts[step].icon.get() : _payTable->highlight(won[0]);
  if (step && won[step])
    _amounts[step].number->text(won[step]);
  else if (step)
    _amounts[step].number->initialText(0);  // there is nothing to count
  _amounts[0].number->text(std::accumulate(won.begin(), won.begin() + step + 1, 0));
  if (from) flyPrize(*from, won[step]);
  machine().clock.after(1, {*this, [this, step] { award(step + 1); }});
}

void DailyBonusPanel::flyPrize(const Node& from, int amount) {
  const Node& to = *_amounts[0].icon;
  for (int i = 0; i < std::min(amount, 10); ++i) {
    auto coin = add(make<Image>(Context::assetsManager().getTexture(DailyBonusModel::prizeIcon())));
    Point start = AlignUtil::localToLocal(from.parent(), this, {from.x, from.y});
    coin->x = start.x, coin->y = start.y;
    coin->scaleX = from.scaleX, coin->scaleY = from.scaleY;
    coin->visible(false);
    AlignUtil::flyPath(
        *coin, {to.x, to.y},
        {.scale = to.scaleX, .duration = 0.3, .delay = 0.03 * i, .onComplete = {*coin, [coin = coin.get()] {
                                                                                  coin->dispose();
                                                                                }}});
  }
}

void DailyBonusPanel::onAwarded() {
  _closeButton->isEnabled(true);
  _collectButton->isEnabled(true);
  _slots->enableSpinAgain();
  Context::dailyBonusModel().collect();
}

void DailyBonusPanel::close(Call<> onClose) {
  bool openedItself = initObj["shownAutomatically"].boolean();
  Panel::close(std::move(onClose));
  Context::dispatcher()->send(SlotsEvent::DAILY_BONUS_CLOSED);
  if (openedItself) Context::dailyBonusModel().tryDeal();
}

// What was won is the player's, also when the panel closes before all of it was shown.
void DailyBonusPanel::onDispose() {
  for (const Amount& amount : _amounts)
    if (amount.number) amount.number->dispose();
  if (Context::hasInstance()) Context::dailyBonusModel().collect();
  Panel::onDispose();
}

}  // namespace game
