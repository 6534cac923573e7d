#pragma once

#include <memory>

#include "events/GameEvent.h"
#include "platform/display/Container.h"
#include "platform/display/Image.h"

namespace game {

// One side of a duel: who plays, the moves, points and goals, and the last minutes. The game screen makes two
// of them when the level starts, the player's and the opponent's.
class DuelBars : public platform::Owner {
 public:
  DuelBars(platform::Container& screen, bool isBot) : _screen(screen), _isBot(isBot) {}

 protected:
  void made() override;
  void onDispose() override;

 private:
  template <class T>
  std::shared_ptr<T> add(std::shared_ptr<T> bar, const char* place);
  void place();
  void onLevelEnd(const GameEvent& event);
  void grayOut();
  void celebrate();

  platform::Container& _screen;
  bool _isBot, _isGray = false;
  double _saturation = 0;
  std::shared_ptr<platform::Container> _side;  // all but the timer and the title
  std::shared_ptr<platform::Node> _board, _tasks, _score, _timer, _title;
};

}  // namespace game
