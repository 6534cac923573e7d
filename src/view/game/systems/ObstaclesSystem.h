#pragma once

#include <string>

#include "events/BoardEvent.h"
#include "events/HelperEvent.h"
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
  bool movePigs();
  bool moveMoles();
  bool meltAndGenerateSnowballs();
  void rotateSpitters();
  void wbucketsThrow();
  void tortoiseNestSpitting(TortoiseNest& nest);

  std::string tutorialStarted;  // a lesson that wants its own target

 protected:
  void made() override;
  void onDispose() override;

 private:
  using Gems = std::vector<GemPtr>;

  void onHelper(const HelperEvent& event);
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
  void revertPigsState();
  void bossesThrow();
  void moveMinions();
  void fly(const std::shared_ptr<Minion>& minion, const GemPtr& destination);
  void onMinionMoveComplete(const GemPtr& minion);
  void onStingComplete(const std::shared_ptr<Minion>& minion);
  void moveVDolls();
  void hop(const std::shared_ptr<VDoll>& doll, const GemPtr& destination);
  void onVDollMoveComplete(const GemPtr& landed);
  GemPtr getMovementDestination(const Gem& gem, double intelligence = 0, const Gems& excludeGems = {},
                                bool neighborsOnly = true) const;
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
  Gems freeGems() const;  // plain pieces without a cover or a ladybird
  // What a lesson wants, when it stands in its slot.
  GemPtr lessonTarget(std::string_view lesson, Slot slot, bool& done) const;

  GemPtr _smashedGem;
  bool _helperActivated = false;  // the next turn is left out
  Gems reservedDestinations;      // where somebody is flying to in this turn
  bool _hasPlacedForTutorial = false, _hasAllHolesAppearedForTutorial = false, _hasPigMovedForTutor = false,
       _hasSnowPlacedForTutor = false;
};

}  // namespace game
