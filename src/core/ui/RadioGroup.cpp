#include "core/ui/RadioGroup.h"

#include <algorithm>

using namespace platform;

namespace core {

void RadioGroup::made() {
  Owner::made();
  auto given = std::exchange(_buttons, {});
  auto onChange = std::exchange(_onChange, {});
  for (auto& button : given) addButton(button);
  if (_first >= 0 && _first < int(given.size()) && given[size_t(_first)])
    selectedButton(*given[size_t(_first)]);
  _onChange = std::move(onChange);
}

void RadioGroup::onDispose() {
  _buttons.clear();
  _selectedButton = nullptr;
}

void RadioGroup::addButton(std::shared_ptr<Button> button) {
  if (!button || !button->isToggle || std::ranges::find(_buttons, button) != _buttons.end()) return;
  button->on<&RadioGroup::onTriggered>(Button::TRIGGERED, *this);
  _buttons.push_back(std::move(button));
}

void RadioGroup::removeButton(const Button& button) {
  auto found = std::ranges::find(_buttons, &button, &std::shared_ptr<Button>::get);
  if (found != _buttons.end()) removeButtonAt(int(found - _buttons.begin()));
}

void RadioGroup::removeButtonAt(int index) {
  auto button = getButtonAt(index);
  if (!button) return;
  button->off<&RadioGroup::onTriggered>(Button::TRIGGERED, *this);
  _buttons.erase(_buttons.begin() + index);
  if (_selectedButton != button) return;
  _selectedButton = nullptr;
  button->touchable = true;
}

std::shared_ptr<Button> RadioGroup::getButtonAt(int index) const {
  return index >= 0 && index < int(_buttons.size()) ? _buttons[size_t(index)] : nullptr;
}

void RadioGroup::selectedButton(Button& chosen) {
  if (&chosen == _selectedButton.get())
    return chosen.isSelected(true);  // a pressed toggle has unselected itself
  for (auto& button : std::vector(_buttons)) {
    if (!button->isEnabled()) continue;
    bool isChosen = button.get() == &chosen;
    button->isSelected(isChosen);
    button->touchable = !isChosen;
    if (!isChosen) continue;
    _selectedButton = button;
    _onChange();
    if (_selectedButton != button) return;  // `_onChange` has selected another one
  }
}

int RadioGroup::selectedIndex() const {
  auto found = std::ranges::find(_buttons, _selectedButton);
  return found == _buttons.end() ? -1 : int(found - _buttons.begin());
}

void RadioGroup::selectedIndex(int index) {
  if (auto button = getButtonAt(index)) selectedButton(*button);
}

}  // namespace core
