#pragma once

#include "view/game/elements/Gem.h"

namespace game {

// Matches like a piece of its colour; destroyed, it breaks into something that nobody knows before.
class MagicBall : public Gem {
 public:
  static constexpr Kind MAGIC_BALL_TYPE = "magicBall";
  MagicBall(int color, Board* container, int row = 0, int column = 0)
      : Gem(color, container, row, column, MAGIC_BALL_TYPE) {}

  GemPtr breakApart();  // disposes it and gives what takes its slot; the caller writes that into the grid

  void idle() override;
  bool isMovable() const override { return state().empty(); }

 protected:
  void createChildren() override;

 private:
  GemPtr content() const;

  std::shared_ptr<platform::Image> _light;
  std::shared_ptr<platform::MovieClip> _sparkle;
  bool _waited = false;  // for its first idle movement
};

}  // namespace game
