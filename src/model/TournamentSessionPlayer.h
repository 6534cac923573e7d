#pragma once

#include <memory>

#include "model/vos/RecordedGame.h"
#include "platform/base/Owner.h"
#include "platform/time/Clock.h"

namespace game {

class FriendVO;
struct UserEvent;

// The opponent: does in its time what another player did in a recorded game. It keeps its pace while the
// player's level is paused.
class TournamentSessionPlayer : public platform::Owner {
 public:
  // `record` is what the server sent; `vo` gives the opponent a name and a picture. False for a record that
  // can't be played: then the player has no opponent.
  bool initializeWithData(const platform::Value& record, std::shared_ptr<FriendVO> vo);
  bool isReady() const { return _game.levelId != 0; }
  int recordId() const { return _game.recordId; }
  int levelId() const { return _game.levelId; }
  const std::shared_ptr<FriendVO>& vo() const { return _vo; }  // null without a record

  void beginPlaying();
  void stopPlaying();

  int scores() const;           // so far
  bool hasMetAllTasks() const;  // of the level that is played

 private:
  void makeActions();
  void finish();
  void onAppReactivation(const UserEvent& event);

  std::shared_ptr<FriendVO> _vo;
  RecordedGame _game;
  size_t _done = 0;  // of its actions
  double _due = 0;   // when the next one is
  bool _isPlaying = false;
  platform::Clock::Id _timer = 0;
};

}  // namespace game
