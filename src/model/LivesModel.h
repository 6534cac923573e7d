#pragma once

#include <string>
#include <string_view>

#include "core/service/RemoteService.h"
#include "platform/time/Clock.h"

namespace game {

// Lives, and the time in which they come back.
class LivesModel : public platform::Owner {
 public:
  using Value = platform::Value;
  static constexpr int FULL_LIVES_NOTIFICATION = 111;
  // What a pack of lives gives.
  static constexpr std::string_view WEEK_PACKAGE = "week", DAY_PACKAGE = "day", SLOT_PACKAGE = "slot",
                                    REFILL_PACKAGE = "refill";

  void loadLives(const Value& record);
  // Takes over the lives that the server knows of. The callback gets the server's answer, or the error.
  void getLives(const platform::Call<const Value&>& callback = {});

  void removeLife();
  void addLife(bool localUpdate = false);  // `localUpdate`: the server isn't told
  void refillLives();                      // the server isn't told by these four
  void alterLives(double amount);
  void addUnlimitedTime(int seconds);
  void takePackage(std::string_view name);

  int fullLives() const { return hasUnlimitedLives() ? 1 : int(_lives); }
  int lifeSlots() const { return _lifeSlots; }
  int timeToNextLife() const;  // seconds
  bool hasUnlimitedLives() const { return _freeLives > 0; }
  bool hasMaximumLives() const { return fullLives() == _lifeSlots; }
  bool hasMaximumSlots() const;
  std::string timeLeftForUnlimitedLives() const;

 private:
  void askForLives(const platform::Call<const Value&>& callback);
  bool canGrow() const { return !hasUnlimitedLives() && _lives < _lifeSlots; }
  void grow(double lives);
  void changed();
  void startTimer();
  void tick();
  void store();
  void planNotification();

  double _lives = 0;  // the fraction is the part of the next one that has grown
  int _lifeSlots = 0;
  int _freeLives = 0;  // seconds of unlimited lives
  int64_t _lastTick = 0;
  platform::Clock::Id _timer = 0;
  std::shared_ptr<core::RemoteService> _service;
};

}  // namespace game
