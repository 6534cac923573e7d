#include "view/map/PermanentHelper.h"

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "core/managers/PopUpManager.h"
#include "core/utils/AlignUtil.h"
#include "events/HelperEvent.h"
#include "events/OpenPanelEvent.h"
#include "events/UserEvent.h"
#include "model/UserModel.h"

using namespace platform;
using core::AlignUtil;
using core::LayoutManager;

namespace game {

void PermanentHelper::made() {
  Container::made();
  _support = add(core::Button::createButton(Context::assetsManager().getTexture("permanentHelper"),
                                            {*this, [this] { onTouch(); }}));
  _support->name = _helper->name;
  _icon =
      _support->container().add(make<Image>(Context::assetsManager().getTexture("helpers/" + _helper->name)));
  AlignUtil::centerMiddle(Rect{0, 0, _support->width(), _support->height()}, *_icon);
  _lock = addImage("permanentHelperLock", "PermanentHelper.lockOffset");
  _cost = addImage("permanentHelperCost", "PermanentHelper.costOffset");
  update();
  Context::dispatcher()->on<&PermanentHelper::update>(UserEvent::USER_DATA_CHANGE, *this);
  Context::dispatcher()->on<&PermanentHelper::update>(HelperEvent::HELPERS_DATA_CHANGE, *this);
}

std::shared_ptr<Node> PermanentHelper::addImage(const char* texture, const char* offset) {
  auto image = _support->container().add(make<Image>(Context::assetsManager().getTexture(texture)));
  image->name = texture;
  LayoutManager::position(*image, offset);
  return image;
}

void PermanentHelper::update() {
  bool locked = _helper->minLevel > Context::userModel().xpLevel(), owned = _helper->amount > 0;
  _icon->alpha = !locked && owned ? 1 : 0.5;
  _lock->visible(locked);
  _cost->visible(!locked && !owned);
  if (Context::isMobile()) return;
  const core::LangManager& lang = Context::langManager();
  Context::popUpManager().assignToolTip(locked ? lang.getLang("tooltip_unlockHelper", _helper->minLevel)
                                               : lang.getLang("helper_" + _helper->name),
                                        *this,
                                        {.align = std::string(AlignUtil::ALIGN_RIGHT_TOP),
                                         .offset = LayoutManager::askPoint("PermanentHelper.tooltipOffset")});
}

void PermanentHelper::onTouch() {
  if (_helper->amount == 0)
    Context::dispatcher()->send(OpenPanelEvent::PERMANENT_HELPER_PANEL, {.initObj = _helper});
}

}  // namespace game
