#include "view/app/LocalesPanel.h"

#include <algorithm>

#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "controller/GameApp.h"
#include "controller/LoadController.h"
#include "controller/SetupMap.h"
#include "core/events/ScreenEvent.h"
#include "core/managers/LangManager.h"
#include "model/UserModel.h"
#include "util/Split.h"
#include "view/app/LocaleItem.h"
#include "view/parts/Parts.h"

using namespace platform;

namespace game {

void LocalesPanel::createChildren() {
  Parts parts(*this, "LocalesPanel");
  parts.headline(*parts.frame("support", "panels/panelBack2"),
                 Context::langManager().getLang("panel_locales_title"));
  addLocales();
  parts.button("selectButton", "panels/okButton", {*this, [this] { onSelect(); }}, "button_select");
  parts.button("closeButton", "panels/closeButton", {*this, [this] { close(); }});
  Panel::createChildren();
}

void LocalesPanel::addLocales() {
  auto grid = Parts(*this, "LocalesPanel").group("localesGroup", core::Group::TILE_LAYOUT);
  std::string all = Context::langManager().getLang("panel_locales");
  auto names = split(all, ',');
  names.resize(SUPPORTED_LOCALES.size());
  std::vector<std::shared_ptr<core::Button>> selectors;
  for (size_t i = 0; i < names.size(); ++i)
    selectors.push_back(grid->add(make<LocaleItem>(SUPPORTED_LOCALES[i], std::string(names[i])))->selector());
  auto current = std::ranges::find(SUPPORTED_LOCALES, Context::langManager().locale());
  _choice = make<core::RadioGroup>(selectors, Call<>(), int(current - SUPPORTED_LOCALES.begin()));
}

void LocalesPanel::onDispose() {
  if (_choice) _choice->dispose();
  Panel::onDispose();
}

void LocalesPanel::onSelect() {
  if (int chosen = _choice->selectedIndex(); chosen >= 0) {
    const std::string& locale = SUPPORTED_LOCALES[size_t(chosen)];
    Context::userModel().setLocale(locale);
    Context::callsMap().changeLocale(locale);
  }
  close();
}

void LocalesPanel::close(Call<> onClose) {
  bool isFirstStep = initObj["fromStartScreen"].boolean();
  Panel::close(std::move(onClose));
  if (!isFirstStep || !Context::isMobile() || !SetupMap::FIRST_RUN) return;
  Context::loadController().pingOnlineUser(true);
  Context::dispatcher()->send(core::ScreenEvent::CHANGE_SCREEN,
                              {.screenName = GameApp::GAME_SCREEN,
                               .initObj = Value::map({{"level", 1}, {"boosters", Value::list()}})});
}

}  // namespace game
