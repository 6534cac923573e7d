#pragma once

#include "platform/display/Container.h"

namespace game {

// How far each goal of the finished level came, one below the other.
class EndGoals : public platform::Container {
 public:
  explicit EndGoals(int levelNo) : _levelNo(levelNo) {}

 protected:
  void made() override;

 private:
  int _levelNo;
};

}  // namespace game
