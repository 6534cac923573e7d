#include "view/alerts/NoLivesAlert.h"

#include "controller/Context.h"
#include "events/OpenPanelEvent.h"
#include "view/screens/PromotionScreen.h"

namespace game {

void NoLivesAlert::createChildren() {
  say("alert_noLives");
  auto onAdd = [this] {
    close();
    Context::dispatcher()->send(OpenPanelEvent::ADD_LIVES_PANEL);
  };
  auto onCancel = [this] {
    close();
    if (PromotionScreen::hasLivesPromoData() && PromotionScreen::ENABLE_CROSS_PROMOTION)
      Context::dispatcher()->send(OpenPanelEvent::CROSS_PROMOTION_PANEL);
  };
  parts.button("okButton", "panels/resumeButton", {*this, onAdd}, "button_addLives");
  parts.button("cancelButton", "panels/cancelButton", {*this, onCancel}, "button_cancel");
  GameAlert::createChildren();
}

}  // namespace game
