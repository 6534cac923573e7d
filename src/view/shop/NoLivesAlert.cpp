#include "view/shop/NoLivesAlert.h"

#include "controller/Context.h"
#include "core/managers/LangManager.h"
#include "core/utils/StringUtil.h"
#include "events/LifeEvent.h"
#include "events/OpenPanelEvent.h"
#include "model/LivesModel.h"
#include "model/PromotionModel.h"

namespace game {

void NoLivesAlert::createChildren() {
  _text = addFrame(Context::langManager().getLang("alert_noLives_title"), {});
  tell();
  Context::dispatcher()->on<&NoLivesAlert::onTick>(LifeEvent::LIVES_TICK, *this);
  auto onAdd = [this] {
    close();
    Context::dispatcher()->send(OpenPanelEvent::ADD_LIVES_PANEL);
  };
  auto onCancel = [this] {
    close();
    if (PromotionModel::hasLivesPromoData() && PromotionModel::ENABLE_CROSS_PROMOTION)
      Context::dispatcher()->send(OpenPanelEvent::CROSS_PROMOTION_PANEL);
  };
  parts.button("okButton", "panels/resumeButton", {*this, onAdd}, "button_addLives");
  parts.button("cancelButton", "panels/cancelButton", {*this, onCancel}, "button_cancel");
  GameAlert::createChildren();
}

void NoLivesAlert::tell() {
  std::string time = core::StringUtil::formatTime(Context::livesModel().timeToNextLife());
  _text->text(Context::langManager().getLang("alert_noLives_body", time));
}

// The alert closes when the player has a life again.
void NoLivesAlert::onTick() { Context::livesModel().fullLives() > 0 ? close() : tell(); }

}  // namespace game
