#pragma once

#include <string_view>

#include "platform/base/Owner.h"

namespace game {

// Adverts, each at its own occasion.
class AdManager : public platform::Owner {
 public:
  void justInitializeMe() { _initialized = true; }
  void loadConfig(const platform::Value& placements);
  bool isAdReadyForTrigger(std::string_view trigger) const;

 private:
  bool _initialized = false;
};

}  // namespace game
