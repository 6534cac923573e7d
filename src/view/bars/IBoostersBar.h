#pragma once

#include <array>
#include <memory>

#include "platform/display/Container.h"

namespace game {

class Gem;

// One of the animals beside the board. Matches of its colour charge it.
class IBoosterView : public platform::Container {
 public:
  explicit IBoosterView(int color) : color(color) {}
  const int color;
  bool charged = false;     // full
  bool precharged = false;  // will be when the petals on their way have landed
  bool aimFired = false;    // its aim piece is placed
};

// The five animals. A charged one throws a special piece onto the board; until all have landed, the player
// waits.
class IBoostersBar : public platform::Container {
 public:
  inline static IBoostersBar* inst = nullptr;  // null when there is no such bar

  struct Aim {
    std::shared_ptr<Gem> gem;  // the piece that it will aim at
    int price = 0;
  };
  std::array<std::shared_ptr<IBoosterView>, 6> boosters;  // by colour; the first is empty
  std::array<Aim, 6> gemsForAiming;
  IBoosterView* getBooster(int color) const {
    return color > 0 && color < int(boosters.size()) ? boosters[size_t(color)].get() : nullptr;
  }

  int aimGemsCounter = 0;  // aim pieces that wait for a shot
  int flyingBoostersCounter() const { return _flyingBoostersCounter; }
  void flyingBoostersCounter(int value);  // at 0 the board goes on
  void executePostponedActions();

 protected:
  void made() override;
  void onDispose() override;

 private:
  int _flyingBoostersCounter = 0;
};

}  // namespace game
