#pragma once

#include "platform/base/Owner.h"

namespace game {

// Lives, and the time in which they come back.
class LivesModel : public platform::Owner {
 public:
  using Value = platform::Value;

  void loadLives(const Value& record);
  int lives() const { return _lives; }
  void removeLife();
  void addLife();
  void getLives(platform::Call<> callback = {});  // asks the server

 private:
  int _lives = 0;
};

}  // namespace game
