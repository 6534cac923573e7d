#pragma once

#include <string>

#include "core/service/RemoteService.h"

namespace game {

// The daily spin, and what coming back each day brings.
class DailyBonusModel : public platform::Owner {
 public:
  using Value = platform::Value;

  static constexpr bool ENABLE_DAILY_BONUS = true;

  // From the game data.
  inline static Value PAY_TABLE, RETURN_DAYS;  // rows of {prize, combination}; a bonus for each day in a row
  inline static int FRIEND_BONUS = 0, MAX_FRIENDS_BONUS = 0, SPIN_COST = 0;
  inline static const std::string PRIZES_CURRENCY = "coins", SPIN_COST_CURRENCY = "coins";
  static std::string prizeIcon() { return PRIZES_CURRENCY == "coins" ? "bars/coin" : "bars/cash"; }

  void loadDailyBonus(const Value& record);
  bool loaded() const { return _loaded; }
  bool freeSpin() const { return _freeSpin || daysSince() > 0; }
  int returnDays() const;

  // The server draws the prize. `collect` pays it out with the bonuses, or this model does when the
  // callback's owner has gone.
  void spinSlots(const platform::Call<const Value&>& callback,
                 const platform::Call<const Value&>& onError = {});
  int spinBonus() const { return _spinBonus; }  // the latest prize
  int returnBonus() const;                      // for coming back on `returnDays` days in a row
  int friendsBonus() const;                     // for friends who play
  void collect();

  // On the map: opens the daily bonus, a sale or a deal, when one is due.
  void tryDailyBonus();
  void tryDeal();  // opens the welcome offer, once a run
  // What has opened by itself in this run.
  bool shownAutomatically = false;  // the daily bonus
  bool saleShownAutomatically = false;
  bool dealsShownAutomatically = false;  // their panel sets this

 private:
  void onSpun(const Value& prize, bool paid);
  static int64_t today();
  int64_t daysSince() const { return _loaded ? today() - _day : 0; }

  int64_t _day = 0;  // on which the server told the rest: a page may stay open over midnight
  bool _loaded = false, _freeSpin = false, _isPrizeDue = false;
  int _returnDays = 0, _spinBonus = 0;
  std::shared_ptr<core::RemoteService> _service;
};

}  // namespace game
