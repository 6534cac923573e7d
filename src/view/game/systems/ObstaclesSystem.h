#pragma once

#include <string>

#include "events/BoardEvent.h"
#include "view/game/elements/Gem.h"
#include "view/game/manager/BoardEffects.h"
#include "view/game/systems/BoardSystem.h"

namespace game {

class Minion;
class Mole;
class Spitter;
class Tortoise;
class TortoiseNest;
class VDoll;

// Makes obstacles and enemies react: to matches beside them (ObstaclesSystemDamage.cpp), and in their own
// turn after each move. What each kind does in it stands in ObstaclesSystemEnemies.cpp for those that go for
// pieces, in ObstaclesSystemSteps.cpp for all others.
class ObstaclesSystem : public BoardSystem {
 public:
  inline static ObstaclesSystem* inst = nullptr;
  explicit ObstaclesSystem(Board& board) : BoardSystem(board) {}

  void launchObstacles();
  void updateMovesBombs();  // a move was paid: they count down
  void rotateSpitters();
  void wbucketsThrow();
  void tortoiseNestSpitting(TortoiseNest& nest);

  bool missesTurn = false;      // a mallet, a swap for nothing or the dragon was used: that is no move
  std::string tutorialStarted;  // a lesson that wants its own target

 protected:
  void made() override;
  void onDispose() override;

 private:
  using Gems = std::vector<GemPtr>;

  void smashGem(const OneGem& smashed) { _smashedGem = smashed.gem; }
  void launchMainSteps();
  std::vector<BoardEffects::Blown> checkMovesBombs();

  // Damage from what goes beside them.
  void onGemsAffected(const HitGems& hit);
  void onGemDestroyed(const OneGem& destroyed);
  void destroyAdjacentBosses(const GemPtr& gem, const Gems& neighbors);
  void destroyAdjacentColorBaskets(const GemPtr& gem, const Gems& neighbors);
  void destroyAdjacentViruses(const Gems& neighbors);
  void destroyAdjacentToadstools(const Gems& neighbors);

  // The turn's steps.
  void meltAndGenerateSnowballs();
  void revertPigsState();
  bool movePigs();  // true when one leaves its slot
  void moveMoles();
  void bossesThrow();
  void moveMinions();
  void fly(const std::shared_ptr<Minion>& minion, const GemPtr& destination);
  void onMinionMoveComplete(const GemPtr& minion);
  void onStingComplete(const std::shared_ptr<Minion>& minion);
  void moveVDolls();
  void hop(const std::shared_ptr<VDoll>& doll, const GemPtr& destination);
  void onVDollMoveComplete(const GemPtr& landed);
  GemPtr getMovementDestination(Gems candidates, double intelligence) const;
  void reserve(const GemPtr& gem);
  bool mustWait(const Gem& arrived) const;  // a piece still falls into its slot, or breaks there
  GemPtr release(const Gem& arrived);       // what stands where it arrived
  void revertTortoisesState();
  void revertCagesDState();
  void spreadViruses();
  void spitOnGems(const Spitter& spitter);
  void moveMole(const std::shared_ptr<Mole>& mole, Gems& candidates);
  void onHolesPlaced();
  std::shared_ptr<Tortoise> getPlaceForNewTortoise();

  // All pieces of a class, row by row, each once.
  template <class T>
  std::vector<std::shared_ptr<T>> all() const {
    std::vector<std::shared_ptr<T>> found;
    for (auto [row, column] : slotsOf(gemsMatrix))
      if (auto piece = std::dynamic_pointer_cast<T>(gemsMatrix.get(row, column)))
        if (std::ranges::find(found, piece) == found.end()) found.push_back(std::move(piece));
    return found;
  }
  template <class F>
  Gems allThat(F fits) const {
    Gems found;
    for (auto [row, column] : slotsOf(gemsMatrix))
      if (const GemPtr& gem = gemsMatrix.get(row, column); gem && !gem->removed() && fits(*gem))
        found.push_back(gem);
    return found;
  }
  // What a lesson wants, when it stands in its slot.
  GemPtr lessonTarget(std::string_view lesson, Slot slot, bool& done) const;

  GemPtr _smashedGem;
  bool _hasPlacedForTutorial = false, _hasAllHolesAppearedForTutorial = false, _hasPigMovedForTutor = false,
       _hasSnowPlacedForTutor = false;
};

}  // namespace game
