#pragma once

#include <string_view>

#include "platform/base/Owner.h"

namespace game {

// Adverts, each at its own occasion.
class AdManager : public platform::Owner {
 public:
  void justInitializeMe() { _initialized = true; }
  void loadConfig(const platform::Value& placements);
  bool isAdReadyForTrigger(std::string_view) const { return false; }  // none is loaded yet

 private:
  bool _initialized = false;
};

}  // namespace game
