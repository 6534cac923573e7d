#include "view/parts/ChoiceItem.h"

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LayoutManager.h"
#include "core/managers/SoundsManager.h"
#include "core/utils/DisplayUtil.h"

using namespace platform;

namespace game {

// Only the whole item takes touches: else the mark would be pressed twice.
void ChoiceItem::addSelector(std::string_view place, std::string_view off, std::string_view on) {
  core::AssetsManager& assets = Context::assetsManager();
  auto holder = add(make<Container>());
  holder->touchable = false;
  _selector = holder->add(core::Button::createToggleButton(assets.getTexture(off), assets.getTexture(on)));
  _selector->name = "selector";
  core::LayoutManager::apply(*holder, place);
  core::DisplayUtil::addTouchAction(*this, {.onPress = {*this, [this] { onPress(); }}});
}

void ChoiceItem::onPress() {
  if (!_selector->isEnabled() || _selector->isSelected()) return;
  Context::soundsManager().playSound("selection");
  _selector->send(core::Button::TRIGGERED);
}

}  // namespace game
