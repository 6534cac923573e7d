#pragma once

namespace game {

// The shop's packs of money.
class AddCurrencyPanel {
 public:
  inline static bool shownAutomatically = false;  // for a sale, once a run
};

}  // namespace game
