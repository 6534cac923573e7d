#pragma once

#include "view/game/systems/BoardSystem.h"

namespace game {

// The one place where pieces take damage and leave the board. The blasts are in DestroySystemBlasts.cpp.
class DestroySystem : public BoardSystem {
 public:
  explicit DestroySystem(Board& board) : BoardSystem(board) {}

  // One hit. `scoreType`: what a plain piece scores.
  void destroyGem(const GemPtr& gem, std::string_view scoreType = {}, const HitGems* hit = nullptr);

 protected:
  void made() override;
  void onDispose() override;
};

}  // namespace game
