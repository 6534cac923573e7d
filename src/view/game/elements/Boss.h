#pragma once

#include "view/game/elements/Gem.h"

namespace game {

// Fills two by two slots, takes many hits, and throws things onto the board.
class Boss : public Gem {
 public:
  static constexpr Kind BOSS_TYPE = "boss";
  Boss(Board* container, int hits, int row, int column, int immuneColor, std::vector<std::string> bossThrow);

  bool hit(int mult = 1);  // true when this beats it
  bool bossThrow(const GemPtr& target,
                 platform::Call<const GemPtr&> onComplete = {});  // false: throws nothing
  bool isImmune(const Gem& gem) const { return gem.color == immuneColor; }
  bool canThrow() const { return true; }
  void showSmoke();
  const int immuneColor;

  using Gem::type;
  void type(Kind value) override;
  void idle() override;
  Point pos() const override;
  bool isMovable() const override { return false; }
  bool isBlocking() const override { return true; }
  double matchesLeft() const override { return _hits - _hit; }

 protected:
  void createChildren() override;
  void onDispose() override;

 private:
  int _hits, _hit = 0;
  std::vector<std::string> _bossThrow;
};

}  // namespace game
