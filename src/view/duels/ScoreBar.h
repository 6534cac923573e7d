#pragma once

#include "events/GameEvent.h"
#include "platform/display/Container.h"
#include "platform/display/TextField.h"

namespace game {

// The points of one side in a duel.
class ScoreBar : public platform::Container {
 public:
  explicit ScoreBar(bool isBot) : _isBot(isBot) {}

 protected:
  void made() override;

 private:
  void show(int score);
  void pulse();

  bool _isBot;
  std::shared_ptr<platform::TextField> _txtScore;
};

}  // namespace game
