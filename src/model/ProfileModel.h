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
  int winsAmount() const { return _profile ? _profile->tournamentWins : 0; }
  int lossesAmount() const { return _profile ? _profile->tournamentLosses : 0; }
  int tournamentCooldown() const { return _profile ? _profile->tournamentCooldown : 0; }  // seconds
  int getSaleCooldown() const { return _profile ? _profile->specialSale.cooldown : 0; }   // seconds
  std::string getSaleId() const { return _profile ? _profile->specialSale.saleId : ""; }  // empty: none runs
  void resetSales();

 protected:
  void made() override;

 private:
  void onTick();

  std::shared_ptr<ProfileVO> _profile;  // null before the data is there
  SecondsPassed _secondsPassed;
};

}  // namespace game
