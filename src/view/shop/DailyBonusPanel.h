#pragma once

#include <array>

#include "core/ui/Button.h"
#include "core/ui/Panel.h"
#include "core/ui/TweenedTextField.h"
#include "view/parts/Parts.h"
#include "view/shop/PayTable.h"
#include "view/shop/Slots.h"

namespace game {

// The daily spin, and the bonuses for coming back and for friends that come with its prize.
class DailyBonusPanel : public core::Panel {
 public:
  static constexpr int RETURN_DAYS_SLOTS = 5, FRIENDS_SLOTS = 5;

  void close(platform::Call<> onClose = {}) override;

 protected:
  void createChildren() override;
  void onDispose() override;

 private:
  struct Amount {  // a number that counts up to what is won, and its currency's icon
    std::shared_ptr<core::TweenedTextField> number;
    std::shared_ptr<platform::Node> icon;
  };

  Amount addAmount(const std::string& place, const char* label);
  void addDays();
  void addFriends();
  void onSpinStarted();
  void onSpinEnded() { award(0); }
  void award(size_t step);
  void flyPrize(const platform::Node& from, int amount);
  void onAwarded();

  const Parts _parts{*this, "DailyBonusPanel"};
  std::shared_ptr<Slots> _slots;
  std::shared_ptr<PayTable> _payTable;
  std::array<Amount, 3> _amounts;  // the sum, for coming back, for friends
  std::shared_ptr<core::Button> _closeButton, _collectButton;
};

}  // namespace game
