#pragma once

#include <string>

#include "platform/display/Container.h"

namespace game {

// A reward on its disc: what it is, and how much of it.
class RewardHolder : public platform::Container {
 public:
  RewardHolder(std::string iconName, int amount) : _iconName(std::move(iconName)), _amount(amount) {}

  // One for each reward in {coins, lives, helpers}, side by side around the row's middle.
  static std::shared_ptr<Container> createRewards(const platform::Value& rewards, double spacing);

 protected:
  void made() override;

 private:
  std::string _iconName;  // "coins", "lives" or a booster
  int _amount;            // of lives: seconds in which they are unlimited
};

}  // namespace game
