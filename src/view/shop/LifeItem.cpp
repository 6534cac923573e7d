#include "view/shop/LifeItem.h"

#include "controller/Context.h"
#include "core/managers/LangManager.h"
#include "events/LifeEvent.h"
#include "events/ProductEvent.h"
#include "model/LivesModel.h"
#include "platform/display/Filter.h"
#include "view/parts/Parts.h"

using namespace platform;

namespace game {

void LifeItem::made() {
  ChoiceItem::made();
  Parts parts(*this, "LifeItem");
  _back = parts.picture("support", "shop/livesItemBg");
  parts.picture("picture", "shop/lives" + std::to_string(_no + 1));
  parts.text("txtDescription", Context::langManager().getLang(_product->locale));
  parts.text("txtPrice", _product->priceDisplay());
  addSelector("LifeItem.checkMark", "shop/check", "shop/checkActive");
  selector()->on<&LifeItem::onChange>(core::Button::CHANGE, *this);
  Context::dispatcher()->on<&LifeItem::update>(LifeEvent::LIVES_CHANGE, *this);
  Context::dispatcher()->on<&LifeItem::update>(ProductEvent::PRODUCTS_LOADED, *this);
  update();
}

void LifeItem::update() {
  bool isActive = active();
  selector()->isEnabled(isActive);
  touchable = isActive;
  alpha = isActive ? 1 : 0.6;
  if (!isActive) selector()->isSelected(false);
}

bool LifeItem::isUseful() const {
  const LivesModel& lives = Context::livesModel();
  std::string package = _product->award.text();
  return !(package == LivesModel::REFILL_PACKAGE && lives.hasMaximumLives()) &&
         !(package == LivesModel::SLOT_PACKAGE && lives.hasMaximumSlots());
}

void LifeItem::onChange() {
  auto light = std::make_shared<ColourFilter>();
  light->brightness(0.15);
  _back->filter = selector()->isSelected() ? light : nullptr;
}

}  // namespace game
