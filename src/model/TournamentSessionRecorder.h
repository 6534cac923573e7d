#pragma once

#include <string_view>

#include "platform/base/Owner.h"

namespace game {

struct GameEvent;
struct UserEvent;

// Writes down what the player does in a tournament game, for those who will play against it.
class TournamentSessionRecorder : public platform::Owner {
 public:
  void beginRecording();
  // Sends the record to the server: without its actions when it isn't `valid`.
  void endRecordingAndSave(int opponentsRecord, bool valid, bool isWinner,
                           platform::Call<std::string_view> onStored, platform::Call<> onFailed) const;
  int totalGameTime() const { return int(_latest - _start); }  // milliseconds, up to the last action

 protected:
  void made() override;

 private:
  int64_t now() const;
  void onAction(const GameEvent& event);
  void onAppReactivation(const UserEvent& event);

  bool _isRecording = false, _boosterUsed = false;
  int64_t _start = 0, _latest = 0, _away = 0;  // milliseconds; the latest action's, without what was away
  platform::Value _actions = platform::Value::list();
};

}  // namespace game
