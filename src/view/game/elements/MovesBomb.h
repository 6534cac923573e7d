#pragma once

#include "view/game/elements/Gem.h"

namespace game {

// Counts down with each move; at 0 it blows and costs a move.
class MovesBomb : public Gem {
 public:
  static constexpr Kind MOVES_BOMB_TYPE = "movesBomb";
  static constexpr double MOVES_BOMB_BLOW_DURATION = 0.75;
  MovesBomb(int color, int moves, Board* container, int row = 0, int column = 0)
      : Gem(color, container, row, column, MOVES_BOMB_TYPE), _moves(moves) {}

  int moves() const { return _moves; }
  void moves(int value);
  void decreaseMoves();
  void blow();

  using Gem::type;
  void type(Kind value) override;
  void remove() override;
  bool isMovable() const override { return state().empty(); }
  bool isShuffled() const override { return false; }

 protected:
  void made() override;
  void createChildren() override;

 private:
  int _moves;
  std::shared_ptr<platform::TextField> _txtMoves;
  std::shared_ptr<platform::Tween> _pulse;
};

}  // namespace game
