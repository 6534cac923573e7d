#pragma once

#include "core/ui/LinearProgress.h"
#include "view/game/elements/Obstacle.h"

namespace game {

// Fills two by two slots, takes many hits, and throws things onto the board.
class Boss : public Obstacle {
 public:
  static constexpr Kind BOSS_TYPE = "boss";

  Boss(Board* container, int hits, int row, int column, int immuneColor, std::vector<std::string> bossThrow)
      : Obstacle(0, container, row, column, BOSS_TYPE),
        immuneColor(immuneColor),
        _hits(hits),
        _bossThrow(std::move(bossThrow)) {}

  bool hit(int mult = 1);  // true when this beats it
  // Something flies onto the target, which then turns into that. Now and then it throws nothing.
  void bossThrow(const GemPtr& target, platform::Call<const GemPtr&> onComplete = {});
  bool isImmune(const Gem& gem) const { return gem.color == immuneColor; }
  void showSmoke();
  const int immuneColor;

  using Gem::type;
  void type(Kind value) override;
  void idle() override;
  Point pos() const override;  // its middle
  double matchesLeft() const override { return _hits - _hit; }

 private:
  using ArmaturePtr = std::shared_ptr<platform::Armature>;
  ArmaturePtr addFigure(platform::Container& picture, const std::string& name);
  // A picture that moves with a part of the body; so many slots from its corner.
  void hang(const std::string& texture, std::string_view part, Point slots);
  void play(const std::string& animation);  // body and hat
  int stage() const;                        // of its looks, 1 to 4
  void beBeaten();

  int _hits, _hit = 0;
  std::vector<std::string> _bossThrow;
  std::shared_ptr<core::LinearProgress> _bar;
  ArmaturePtr _hat, _smoke, _stars;
};

}  // namespace game
