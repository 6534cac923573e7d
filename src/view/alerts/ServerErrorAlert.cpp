#include "view/alerts/ServerErrorAlert.h"

#include "controller/Context.h"
#include "controller/GameBase.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "events/Openings.h"
#include "util/Callback.h"

using namespace core;
using namespace platform;

namespace game {

void ServerErrorAlert::createChildren() {
  AssetsManager& assets = Context::assetsManager();
  support = add(make<Image>(assets.getTexture("panels/alertSupport")));
  icon = assets.getTexture("panels/sadPuffs");
  iconPosition = LayoutManager::askPoint("ServerErrorAlert.icon");
  title = Context::langManager().getLang("alert_serverError_title");
  titleStyle = LayoutManager::askStyle("ServerErrorAlert.titleStyle");
  const auto args = argsOf<ServerError>(initObj);
  _isFatal = args.type == "fatalError";
  message = Context::langManager().getLang(args.error, args.errorParams.items());
  messageStyle = LayoutManager::askStyle("ServerErrorAlert.messageStyle");
  if (_isFatal && !Context::isMobile())  // there is no way out of a page but to load it again
    messageStyle->y += int(LayoutManager::ask("ServerErrorAlert.textsOffset.y").number(0));
  else
    addButton();
  Alert::createChildren();
}

void ServerErrorAlert::addButton() {
  auto ok = add(Button::createButton(Context::assetsManager().getTexture("panels/okButton"),
                                     {*this, [this] { onOk(); }}, Context::langManager().getLang("button_ok"),
                                     LayoutManager::askStyle("ServerErrorAlert.okButton.label")));
  ok->name = "okButton";
  LayoutManager::apply(*ok, "ServerErrorAlert.okButton");
}

void ServerErrorAlert::onOk() {
  close();
  Callback::run(argsOf<ServerError>(initObj).callback);
  if (_isFatal) Context::nativeStage().send(GameBase::EXIT_APP);
}

}  // namespace game
