#pragma once

#include <string>

#include "core/vos/GenericVO.h"

namespace game {

// A booster: what it is, and how many of it the player has.
class HelperVO : public core::GenericVO {
 public:
  static constexpr std::string_view IN_GAME = "inGame";  // used on the board

  std::string name, type;
  int cost = 0;  // 0: free
  std::string currency;
  int amount = 0;
  platform::Value params;  // what it gives

  void fields(Fields& f) override {
    f("name", name), f("type", type), f("cost", cost), f("currency", currency), f("amount", amount);
    f("params", params);
  }
};

}  // namespace game
