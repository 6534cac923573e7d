#pragma once

#include <string>
#include <string_view>

#include "core/ui/Button.h"

namespace game {

// One of several things to choose from. A touch anywhere on it ticks its mark; the marks share a RadioGroup.
class ChoiceItem : public platform::Container {
 public:
  const std::shared_ptr<core::Button>& selector() const { return _selector; }

 protected:
  // Stands at the layout's `place`. Comes last: it stands on top.
  void addSelector(std::string_view place, std::string_view off, std::string_view on);

 private:
  void onPress();

  std::shared_ptr<core::Button> _selector;
};

}  // namespace game
