#include "view/alerts/NoLivesAlert.h"

#include "controller/Context.h"
#include "events/OpenPanelEvent.h"
#include "view/screens/PromotionScreen.h"

namespace game {

void NoLivesAlert::createChildren() {
  addFrame("alert_noLives");
  auto onAdd = [this] {
    close();
    Context::dispatcher()->send(OpenPanelEvent::ADD_LIVES_PANEL);
  };
  auto onCancel = [this] {
    close();
    if (PromotionScreen::hasLivesPromoData() && PromotionScreen::ENABLE_CROSS_PROMOTION)
      Context::dispatcher()->send(OpenPanelEvent::CROSS_PROMOTION_PANEL);
  };
  addButton("okButton", "panels/resumeButton", "button_addLives", {*this, onAdd});
  addButton("cancelButton", "panels/cancelButton", "button_cancel", {*this, onCancel});
  GameAlert::createChildren();
}

}  // namespace game
