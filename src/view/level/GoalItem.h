#pragma once

#include <array>
#include <string>
#include <vector>

#include "model/vos/LevelVO.h"
#include "platform/display/Container.h"

namespace game {

// A goal before the level begins: its picture and how many are wanted.
class GoalItem : public platform::Container {
 public:
  static constexpr uint32_t TEXT_COLOR = 0xb45f18;

  struct Goal {
    std::string texture;
    int amount;
  };
  static std::vector<Goal> goalsOf(const LevelVO& level);
  static std::string textureOf(const TaskVO& task, const LevelVO& level);

  // All of a level's in a row: the middle of the first one, and the distance of the others, for one to four.
  struct Spread {
    double start, step;
  };
  static std::shared_ptr<platform::Container> createRow(const LevelVO& level,
                                                        const std::array<Spread, 4>& spreads);

  explicit GoalItem(Goal goal) : _goal(std::move(goal)) {}

 protected:
  void made() override;

 private:
  Goal _goal;
};

}  // namespace game
