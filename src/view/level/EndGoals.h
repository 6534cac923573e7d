#pragma once

#include <vector>

#include "platform/display/Container.h"

namespace game {

// How far each goal of a level came, one below the other.
class EndGoals : public platform::Container {
 public:
  EndGoals(int levelNo, std::vector<int> achieved) : _levelNo(levelNo), _achieved(std::move(achieved)) {}

 protected:
  void made() override;

 private:
  int _levelNo;
  std::vector<int> _achieved;
};

}  // namespace game
