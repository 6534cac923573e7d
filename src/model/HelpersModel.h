#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "model/vos/HelperVO.h"
#include "platform/base/Owner.h"

namespace game {

// The catalogue of boosters, and how many of each the player has.
class HelpersModel : public platform::Owner {
 public:
  using Value = platform::Value;

  void loadHelpers(const Value& rows);                               // the game data's
  void loadUserHelpers(const Value& list);                           // the player's
  std::shared_ptr<HelperVO> getHelper(std::string_view name) const;  // null when there is none
  bool useHelper(const std::string& name);                           // false when it can't be used or paid
  void restoreAllCosts();
  void addLocalHelper(const std::string& name, int amount);

 private:
  std::vector<std::shared_ptr<HelperVO>> _helpers;
};

}  // namespace game
