#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/vos/GenericVO.h"

namespace game {

// A booster: what it is, and how many of it the player has.
class HelperVO : public core::GenericVO {
 public:
  static constexpr std::string_view IN_GAME = "inGame";  // used on the board

  std::string name, type;
  int minLevel = 0;  // from which it is offered
  int cost = 0;      // of a package, or of one use when each is paid; 0: free
  std::string currency;
  bool allowAsGift = false;
  int amount = 0;
  int cooldown = 0;                // seconds until a gift of it may be accepted; 0 and below: now
  Value params;                    // amounts that it gives
  std::vector<std::string> modes;  // of levels where it is offered; none: in all
  int inPackage = 0;

  explicit HelperVO(const Value& obj = {}) { fromObject(obj); }
  void fields(Fields& f) override {
    f("name", name), f("type", type), f("minLevel", minLevel), f("cost", cost), f("currency", currency);
    f("allowAsGift", allowAsGift), f("amount", amount), f("cooldown", cooldown), f("params", params);
    f("modes", modes), f("inPackage", inPackage);
  }
};

}  // namespace game
