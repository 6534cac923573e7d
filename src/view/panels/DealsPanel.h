#pragma once

namespace game {

// An offer for those who have never bought anything.
class DealsPanel {
 public:
  inline static bool shownAutomatically = false;  // once a run; it notes that itself
};

}  // namespace game
