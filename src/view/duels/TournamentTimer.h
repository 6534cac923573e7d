#pragma once

#include "platform/display/Container.h"
#include "platform/display/TextField.h"

namespace game {

struct GameEvent;

// Shows a countdown of a tournament game, the player's or the opponent's, once it runs.
class TournamentTimer : public platform::Container {
 public:
  explicit TournamentTimer(bool isBot) : _isBot(isBot) {}

 protected:
  void made() override;

 private:
  void onTick(const GameEvent& event);

  bool _isBot;
  std::shared_ptr<platform::TextField> _txtTime;
};

}  // namespace game
