#pragma once

#include <string>
#include <string_view>

#include "core/ui/Button.h"

namespace game {

// One of several things to choose from. A touch anywhere on it ticks its mark. The marks of all share a
// RadioGroup.
class ChoiceItem : public platform::Container {
 public:
  const std::shared_ptr<core::Button>& selector() const { return _selector; }

 protected:
  // Adds the mark, on top of what is there already. `place`: in the layout.
  void addSelector(std::string_view place, std::string_view off, std::string_view on);

 private:
  void onPress();

  std::shared_ptr<core::Button> _selector;
};

}  // namespace game
