#include "view/app/ServerErrorAlert.h"

#include "controller/Context.h"
#include "controller/GameBase.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "events/Openings.h"
#include "util/Callback.h"

namespace game {

void ServerErrorAlert::createChildren() {
  const auto args = argsOf<ServerError>(initObj);
  const core::LangManager& lang = Context::langManager();
  auto text =
      addFrame(lang.getLang("alert_serverError_title"), lang.getLang(args.error, args.errorParams.items()));
  if (args.isFatal() && !Context::isMobile())  // it stays until the player loads the page again
    text->y += core::LayoutManager::ask("ServerErrorAlert.textsOffset.y").number(0);
  else
    parts.button("okButton", "panels/okButton", {*this, [this] { onOk(); }}, "button_ok");
  GameAlert::createChildren();
}

void ServerErrorAlert::onOk() {
  const auto args = argsOf<ServerError>(initObj);
  close();
  Callback::run(args.callback);
  if (args.isFatal()) Context::nativeStage().send(GameBase::EXIT_APP);
}

}  // namespace game
