#pragma once

#include "platform/base/Owner.h"

namespace game {

// Tournament wins, sales and what else the profile holds.
class ProfileModel : public platform::Owner {
 public:
  using Value = platform::Value;
  void loadProfile(const Value& record);
  int winsAmount() const { return _winsAmount; }

 private:
  int _winsAmount = 0;
};

}  // namespace game
