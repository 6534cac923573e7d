#include "view/app/ServerErrorAlert.h"

#include "controller/Context.h"
#include "controller/GameBase.h"
#include "core/managers/LangManager.h"
#include "events/Openings.h"
#include "util/Callback.h"

namespace game {

void ServerErrorAlert::createChildren() {
  const auto args = argsOf<ServerError>(initObj);
  const core::LangManager& lang = Context::langManager();
  addFrame(lang.getLang("alert_serverError_title"), lang.getLang(args.error, args.errorParams.items()));
  bool loadsAgain = args.isFatal() && !Context::isMobile();  // there is no other way out of a page
  parts.button("okButton", "panels/okButton", {*this, [this] { onOk(); }},
               loadsAgain ? "button_tryAgain" : "button_ok");
  GameAlert::createChildren();
}

void ServerErrorAlert::onOk() {
  const auto args = argsOf<ServerError>(initObj);
  close();
  Callback::run(args.callback);
  if (args.isFatal()) Context::nativeStage().send(GameBase::EXIT_APP);
}

}  // namespace game
