#pragma once

#include <string_view>

#include "platform/base/Owner.h"
#include "platform/base/Value.h"

namespace game {

// Finds the level of a tournament game: that of a recorded game, which the server picks, else any that the
// player is ready for.
class TournamentLevel : public platform::Owner {
 public:
  explicit TournamentLevel(platform::Call<int> onFound) : _onFound(std::move(onFound)) {}  // 0: there is none

  // What a tester may ask for: `tLevel`, `tRecord`; `newTLevel` for no recorded game.
  void find(const platform::Value& wishes);

 private:
  void onRecord(std::string_view reply);
  void takeAny();

  platform::Call<int> _onFound;
};

}  // namespace game
