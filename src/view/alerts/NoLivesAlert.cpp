#include "view/alerts/NoLivesAlert.h"

#include "controller/Context.h"
#include "core/managers/LangManager.h"
#include "core/utils/StringUtil.h"
#include "events/OpenPanelEvent.h"
#include "model/LivesModel.h"
#include "model/PromotionModel.h"
#include "platform/Machine.h"

using namespace platform;

namespace game {

void NoLivesAlert::createChildren() {
  auto text = addFrame(Context::langManager().getLang("alert_noLives_title"), {});
  auto tell = [text = text.get()] {
    std::string time = core::StringUtil::formatTime(Context::livesModel().timeToNextLife());
    text->text(Context::langManager().getLang("alert_noLives_body", time));
  };
  tell();
  machine().clock.every(1, {*text, tell});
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

}  // namespace game
