#pragma once

#include <string>
#include <vector>

#include "core/vos/GenericVO.h"
#include "platform/Machine.h"

namespace game {

// The player's tournaments and special sale.
class ProfileVO : public core::GenericVO {
 public:
  std::vector<int> trophies;
  double adsCooldown = 0;
  int tournamentCooldown = 0;  // seconds until the next tournament may be entered
  bool tournamentStatus = false;
  int tournamentWins = 0, tournamentLosses = 0, tournamentAttempts = 0;

  struct Sale {
    std::string saleId;
    int cooldown = 0;  // seconds left
    void fields(Fields& f) { f("saleId", saleId), f("cooldown", cooldown); }
  };
  Sale specialSale;  // without an id when none runs

  explicit ProfileVO(const Value& obj = {}) {
    fromObject(obj);
    if (!(adsCooldown >= 0)) adsCooldown = 0;
  }
  void fields(Fields& f) override {
    f("trophies", trophies), f("adsCooldown", adsCooldown), f("tournamentCooldown", tournamentCooldown);
    f("tournamentStatus", tournamentStatus), f("tournamentWins", tournamentWins);
    f("tournamentLosses", tournamentLosses), f("tournamentAttempts", tournamentAttempts);
    f("specialSale", specialSale);
  }
  // Stored with the time: what it waits for goes on while the program doesn't run.
  Value toObject() const override {
    Value record = GenericVO::toObject();
    record.set("timeStamp", platform::machine().clock.sinceEpoch());
    return record;
  }
};

}  // namespace game
