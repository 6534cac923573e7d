#pragma once

#include <string>

#include "model/vos/LevelVO.h"
#include "tests/support/World.h"
#include "view/boosters/IBoostersBar.h"
#include "view/game/Board.h"
#include "view/game/Game.h"
#include "view/game/elements/Gem.h"

// A level for a test: a small board in the codes of pack/data/README.md, rows between commas.
struct TestLevel {
  std::string board;
  platform::Value settings = platform::Value::map();  // as in the game data; 5 colors and 30 moves at first
  int number = 1;
  std::string mode = "tasks";
  platform::Value under = platform::Value::list(), over = platform::Value::list();  // {col, row, type}
  bool hasAnimals = false;
};

// The game with all its managers and models, without its start: nothing is asked of the server. Tables come
// from the default pack.
class GameWorld : public World {
 protected:
  explicit GameWorld(bool isMobile = true);
  void TearDown() override;

  // Deals the level's board and lets the player play.
  game::Board& play(const TestLevel& level);
  game::Board& play(int number);  // one of the default pack, with its animals

  game::Gem& gem(int row, int column);
  std::string colors();  // of all pieces, as in a level's text: "123,4-1"; "." where nothing stands
  platform::Point middle(game::Slot slot);    // on the stage
  void swap(game::Slot from, game::Slot to);  // by touches
  void settle(double limit = 60);             // until the board is stable and its engine stands

  std::shared_ptr<game::Game> view;
  game::Board& board() { return *view->board(); }

 private:
  game::Board& start(int number, bool hasAnimals);

  std::shared_ptr<game::IBoostersBar> _animals;
};
