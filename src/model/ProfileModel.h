#pragma once

#include <memory>
#include <string>

#include "model/vos/ProfileVO.h"
#include "platform/base/Owner.h"
#include "util/SecondsPassed.h"

namespace game {

// Tournaments won and lost, the wait for the next one, and the special sale. Sends ProfileEvent::TICK each
// second, by which other models count their waiting times.
class ProfileModel : public platform::Owner {
 public:
  using Value = platform::Value;

  void loadProfile(const Value& record);

  // Tournaments. The server is told of each change; these expect a profile.
  int winsAmount() const { return _profile ? _profile->tournamentWins : 0; }
  int lossesAmount() const { return _profile ? _profile->tournamentLosses : 0; }
  int tournamentCooldown() const { return _profile ? _profile->tournamentCooldown : 0; }  // seconds
  int dailyWins = 0;  // as the leaderboard has told
  void registerTournamentStart();
  void setStatus(bool waiting = false);  // for the next tournament; false: it may be entered
  void beginWaitingForNextTournament();
  void reportAboutTournamentEnd(bool winner);
  void resetTournamentCooldown();  // the player has bought the next tournament

  void awardTrophy(int trophyId);  // nothing happens for a trophy that the player has
  std::vector<int> trophies() const { return _profile ? _profile->trophies : std::vector<int>(); }

  double adsCooldown() const { return _profile ? _profile->adsCooldown : 0; }

  // The special sale, which runs for a while.
  int getSaleCooldown() const { return _profile ? _profile->specialSale.cooldown : 0; }   // seconds
  std::string getSaleId() const { return _profile ? _profile->specialSale.saleId : ""; }  // empty: none runs
  void enableSpecialSale(const std::string& saleId);
  void disableSpecialSale(const std::string& saleId);
  void resetSales();

 protected:
  void made() override;

 private:
  void onTick();

  // Null before it is loaded. The player's store shares it, so that each save has its latest state.
  std::shared_ptr<ProfileVO> _profile;
  SecondsPassed _secondsPassed;
};

}  // namespace game
