#pragma once

#include <optional>

#include "view/game/systems/BoardSystem.h"

namespace game {

// Finds what the board has to clear next: one match a call, or two special pieces that were swapped.
class MatchingSystem : public BoardSystem {
 public:
  inline static MatchingSystem* inst = nullptr;
  static constexpr std::string_view DIR_HORIZONTAL = "horizontal", DIR_VERTICAL = "vertical";
  explicit MatchingSystem(Board& board) : BoardSystem(board) {}

  bool tryMatching();        // true when it found something
  bool checkCombinations();  // the lines alone, without sounds and counting

  bool isComboExplosionInitiated = false;  // until any piece is disposed

 protected:
  void made() override;
  void onDispose() override;

 private:
  struct Shape;
  class Colors;
  static const Shape patterns[];

  bool checkMatches();
  bool checkSpecialCombo(GemPtr first, GemPtr second);
  bool checkColorBlast(const GemPtr& bomb, const GemPtr& other);
  std::optional<Slot> findShape(const Shape& shape, const Colors& colors) const;
  void takeMatch(const Shape& shape, int row, int column);
  GemPtr getMatchedGem(const std::vector<GemPtr>& gems) const;
  void playMatchSounds() const;
};

}  // namespace game
