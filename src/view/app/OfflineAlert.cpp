#include "view/app/OfflineAlert.h"

#include "controller/Context.h"
#include "core/managers/LangManager.h"

namespace game {

void OfflineAlert::createChildren() {
  const core::LangManager& lang = Context::langManager();
  addFrame(lang.getLang("alert_offline_title"), lang.getLang("alert_offline_body", initObj));
  addOk();
  GameAlert::createChildren();
}

void EglOfflineAlert::createChildren() {
  const core::LangManager& lang = Context::langManager();
  addFrame(lang.getLang("alert_offline_title"), lang.getLang("egl_offline"));
  addOk();
  GameAlert::createChildren();
}

}  // namespace game
