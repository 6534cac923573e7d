#pragma once

#include <memory>
#include <string>

#include "model/vos/ProfileVO.h"
#include "platform/base/Owner.h"
#include "util/SecondsPassed.h"

namespace game {

// Tournaments won and lost, the wait for the next one, and the sale that runs. Sends the tick that other
// waiting times go by.
class ProfileModel : public platform::Owner {
 public:
  using Value = platform::Value;

  void loadProfile(const Value& record);

  // Tournaments. The server is told of each change; these expect a profile.
  int winsAmount() const { return _profile ? _profile->tournamentWins : 0; }
  int lossesAmount() const { return _profile ? _profile->tournamentLosses : 0; }
  int tournamentCooldown() const { return _profile ? _profile->tournamentCooldown : 0; }  // seconds
  int dailyWins = 0;  // as the leaderboard counts them
  void registerTournamentStart();
  void setStatus(bool waiting = false);  // for the next one, or free to enter it
  void beginWaitingForNextTournament();
  void reportAboutTournamentEnd(bool winner);
  void resetTournamentCooldown();  // the player has paid for it

  void awardTrophy(int trophyId);  // each once
  std::vector<int> trophies() const { return _profile ? _profile->trophies : std::vector<int>(); }

  double adsCooldown() const { return _profile ? _profile->adsCooldown : 0; }

  // A sale that runs for a while.
  int getSaleCooldown() const { return _profile ? _profile->specialSale.cooldown : 0; }   // seconds
  std::string getSaleId() const { return _profile ? _profile->specialSale.saleId : ""; }  // empty: none runs
  void enableSpecialSale(const std::string& saleId);
  void disableSpecialSale(const std::string& saleId);
  void resetSales();

 protected:
  void made() override;

 private:
  void onTick();

  // Null before the data is there. The player's store holds it, too: each save has it as it is by then.
  std::shared_ptr<ProfileVO> _profile;
  SecondsPassed _secondsPassed;
};

}  // namespace game
