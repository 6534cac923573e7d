#pragma once

#include "util/Grid.h"
#include "view/game/elements/Obstacle.h"

namespace game {

// Flies to a piece and stings it away. The generator stays, and throws new ones when it is disturbed.
class Minion : public Obstacle {
 public:
  static constexpr Kind MINION_TYPE = "minion", MINION_GENERATOR_TYPE = "minionGenerator";

  Minion(Board* container, int row, int column, Kind minionType = MINION_TYPE, int minionsThrown = 0,
         double intelligence = 0);

  const double intelligence;  // percent chance to aim at a special piece
  const int minionsThrown;
  bool flying() const { return _flying; }  // nothing reaches it
  void land() { _flying = false; }         // it has its slot
  std::optional<Slot> prevPos;             // where it came from; none when the generator threw it

  void hit();
  bool canThrow();  // it was disturbed; asking forgets that
  void sting(platform::Call<const std::shared_ptr<Minion>&> onComplete);

  using Gem::type;
  void type(Kind value) override;
  void remove() override;
  bool explodable() const override { return !_flying; }
  bool moveTo(int row, int column, Landed onComplete = {}, double time = 0, double delay = 0,
              platform::Ease ease = platform::ease::linear) override;

 protected:
  void playIdle() override;

 private:
  void playFor(double seconds, std::string_view animation, int plays = 1);
  void swell(double scale, double seconds);
  bool _recentHit = false, _flying = false;
  double _busyUntil = 0;  // on the frame clock: flies or stings
};

}  // namespace game
