#pragma once

#include <string>

#include "platform/display/Container.h"

namespace game {

// A goal after the level: how many were collected, how many were wanted, and a mark that pops up.
class EndGoalItem : public platform::Container {
 public:
  EndGoalItem(std::string texture, int amount, int totalAmount, double animDelay)
      : _texture(std::move(texture)), _amount(amount), _totalAmount(totalAmount), _animDelay(animDelay) {}

 protected:
  void made() override;

 private:
  void addMark();

  std::string _texture;
  int _amount, _totalAmount;
  double _animDelay;
};

}  // namespace game
