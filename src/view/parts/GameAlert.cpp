#include "view/parts/GameAlert.h"

#include "controller/Context.h"
#include "core/managers/LangManager.h"

namespace game {

std::shared_ptr<platform::TextField> GameAlert::addFrame(const std::string& title, const std::string& message,
                                                         const char* picture) {
  support = parts.picture("support", "panels/alertSupport");
  parts.headline(*support, title);
  if (picture) parts.picture("icon", picture);
  return parts.text("txtBody", message);
}

void GameAlert::say(const std::string& texts, const char* picture) {
  const core::LangManager& lang = Context::langManager();
  addFrame(lang.getLang(texts + "_title"), lang.getLang(texts + "_body"), picture);
}

void GameAlert::addOk(const char* label) {
  parts.button("okButton", "panels/okButton", {*this, [this] { close(); }}, label);
}

}  // namespace game
