#pragma once

#include <vector>

#include "core/ui/Button.h"

namespace core {

// Ties toggle buttons together, so that one of them is selected. That one can't be pressed. Disabled buttons
// stay as they are.
class RadioGroup : public platform::Owner {
 public:
  // Selecting the first one calls nothing.
  explicit RadioGroup(std::vector<std::shared_ptr<Button>> buttons = {}, platform::Call<> onChange = {},
                      int selectedIndex = -1)
      : _buttons(std::move(buttons)), _onChange(std::move(onChange)), _first(selectedIndex) {}

  void addButton(std::shared_ptr<Button> button);  // only toggles, and each only once
  void removeButton(const Button& button);
  void removeButtonAt(int index);
  std::shared_ptr<Button> getButtonAt(int index) const;  // null when there is none

  Button* selectedButton() const { return _selectedButton.get(); }
  void selectedButton(Button& button);
  int selectedIndex() const;  // -1 when none is
  void selectedIndex(int index);

 protected:
  void made() override;
  void onDispose() override;

 private:
  void onTriggered(const platform::Signal& signal) { selectedButton(static_cast<Button&>(*signal.target)); }

  std::vector<std::shared_ptr<Button>> _buttons;
  std::shared_ptr<Button> _selectedButton;
  platform::Call<> _onChange;
  int _first;
};

}  // namespace core
