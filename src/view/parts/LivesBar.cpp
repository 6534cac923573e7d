#include "view/parts/LivesBar.h"

#include "controller/Context.h"
#include "core/managers/LangManager.h"
#include "core/utils/StringUtil.h"
#include "events/LifeEvent.h"
#include "model/LivesModel.h"
#include "view/parts/AddButton.h"

using namespace platform;

namespace game {

void LivesBar::made() {
  Container::made();
  _normal = makeNormal();
  _infinite = makeInfinite();
  onLivesChange();
  Context::dispatcher()->on<&LivesBar::onLivesChange>(LifeEvent::LIVES_CHANGE, *this);
  Context::dispatcher()->on<&LivesBar::onTick>(LifeEvent::LIVES_TICK, *this);
}

std::shared_ptr<Container> LivesBar::makeNormal() {
  auto group = add(make<Container>());
  Parts parts(*group, "LivesBar");
  auto back = parts.picture("livesBar", "bars/livesBar2");
  _txtLives = parts.text("txtLives", "");
  _txtTimeLeft = parts.text("txtTimeLeft", "");
  parts.text("lblNextLife", Context::langManager().getLang("nextLife_label"));
  AddButton{.place = "addLivesButton",
            .texture = "bars/addButton2",
            .tip = "tooltip_addLives",
            .area = {back->width() - 40, back->height() - 25},
            .press = {*this, [] { AddButton::openShop(OpenPanelEvent::ADD_LIVES_PANEL); }}}
      .addTo(parts);
  return group;
}

std::shared_ptr<Container> LivesBar::makeInfinite() {
  auto group = add(make<Container>());
  Parts parts(*group, "LivesBar");
  parts.picture("infiniteLivesBar", "bars/livesBar3");
  parts.text("lblInfiniteLives", Context::langManager().getLang("unlimitedLives_label"));
  _txtInfiniteLivesTimeLeft = parts.text("txtInfiniteLivesTimeLeft", "");
  return group;
}

void LivesBar::onLivesChange() {
  const LivesModel& lives = Context::livesModel();
  _infinite->visible(lives.hasUnlimitedLives());
  _normal->visible(!lives.hasUnlimitedLives());
  _txtLives->text(std::to_string(lives.fullLives()) + "/" + std::to_string(lives.lifeSlots()));
  onTick();
}

void LivesBar::onTick() {
  const LivesModel& lives = Context::livesModel();
  if (lives.hasUnlimitedLives()) return _txtInfiniteLivesTimeLeft->text(lives.timeLeftForUnlimitedLives());
  _txtTimeLeft->text(lives.hasMaximumLives() ? "--:--"
                                             : core::StringUtil::mmssFormatTime(lives.timeToNextLife()));
}

}  // namespace game
