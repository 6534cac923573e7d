#include "view/parts/PromptPanel.h"

#include "controller/Context.h"
#include "events/TutorialEvent.h"
#include "model/UserModel.h"

using namespace platform;

namespace game {

void PromptPanel::addFrame(const std::string& title) {
  parts.headline(*parts.frame("support", "panels/panelBack2"), title);
  parts.button("closeButton", "panels/closeButton", {*this, [this] { close(); }});
}

void PromptPanel::addMainButton(const std::string& place, std::string_view label, Call<> press) {
  auto onPress = [this, press] {
    press();
    close();
  };
  parts.button(place, "panels/okButton", {*this, onPress}, label);
}

void PromptPanel::close(Call<> onClose) {
  Panel::close(std::move(onClose));
  Context::dispatcher()->send(TutorialEvent::TRIGGER_TUTORIAL,
                              {.trigger = TutorialEvent::TUTORIAL_TRIGGER_RETURN_TO_MAP,
                               .triggerValue = Context::userModel().nextLevel()});
}

}  // namespace game
