#pragma once

#include <array>
#include <span>

#include "events/ScoreEvent.h"
#include "view/game/systems/BoardSystem.h"

namespace game {

class Mole;
class Mushroom;

// The one place where pieces take damage and leave the board (obstacles: DestroySystemObstacles.cpp). It also
// blows the special ones (DestroySystemBlasts.cpp).
class DestroySystem : public BoardSystem {
 public:
  explicit DestroySystem(Board& board) : BoardSystem(board) {}

  // One hit. `scoreType`: what a plain piece scores.
  void destroyGem(const GemPtr& gem, std::string_view scoreType = {}, const HitGems* hit = nullptr);

 protected:
  void made() override;
  void onDispose() override;

 private:
  using Gems = std::vector<GemPtr>;

  void removeGems(const HitGems& hit);
  void compactGems(const HitGems& match);
  GemPtr chooseGem(const Gems& gems) const;
  void onGemDestroyed(const OneGem& event);
  void explodeAllBoosters();
  void processSpecialGem(const GemPtr& gem);
  bool uncover(Gem& gem);
  void destroyPlain(Gem& gem, std::string_view scoreType);
  void hitSnowball(Gem& gem, const HitGems* hit);
  void score(const ScoreEvent::Type& reason, const Gem& gem);
  void takeLadybug(Gem& gem);
  void clearJelly(const Gem& gem);

  // Obstacles. False: the piece is none that the function hits.
  bool hitObstacle(const GemPtr& gem, const HitGems* hit);
  bool hitAnimal(const GemPtr& gem, const HitGems* hit);
  bool hitWithStages(Gem& gem, const HitGems* hit);
  bool hitItem(const GemPtr& gem);
  bool hitLarge(const GemPtr& gem, const HitGems* hit);
  bool hitBoss(const GemPtr& gem, int times, int strength);
  void breakMagicBall(const GemPtr& gem);
  void removeMole(Mole& mole);
  std::shared_ptr<Mushroom> getPlaceForNewMushroom();
  void smashGem(const OneGem& event);
  bool obliterateGem(const GemPtr& gem);

  // Blasts.
  void listenToBlasts();
  void stripedBlow(const Blow& blow) { blowLines(blow); }
  void stripedDirectedBlow(const Blow& blow);
  void wrappedBlow(const Blow& blow);
  void xBlow(const Blow& blow) { blowDiagonals(blow); }
  void colorBlow(const Blow& blow);
  void wrappedBlowRect3x4AndRow(const Blow& blow);
  void wrappedBlowRect4x3AndColumn(const Blow& blow);
  void xBlowRow(const Blow& blow);
  void xBlowColumn(const Blow& blow);
  void xBlowRowColumn(const Blow& blow);
  void blowAll(const Blow& blow);
  void transformAndPostponedExplode(const Blow& blow);
  void transform5x5AndPostponedExplode(const Blow& blow);
  void blowGreenYellow(const Blow& blow);

  // These return the pieces that they hit.
  Gems blowLines(const Blow& blow);
  Gems blowDiagonals(const Blow& blow);
  Gems blowRect(const Gem& middle, std::span<const Slot> inner, std::span<const Slot> outer, Slot line,
                int before, int after);
  void blowDiagonalsAndLines(Blow blow, std::string_view direction);
  Gems getArm(Slot from, Slot step) const;
  void removeLater(double delay, Gems gems, std::string_view scoreType);
  void removeOneByOne(const Gems& gems, double step);
  void removeOutward(std::span<const Gems> arms, double delay);
  GemPtr plantBomb(Gem& old, int color);

  std::vector<int> _colorsPool;  // for colour blasts without a colour: each comes once
};

}  // namespace game
