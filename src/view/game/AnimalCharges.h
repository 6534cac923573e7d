#pragma once

#include <algorithm>
#include <array>
#include <vector>

#include "events/IBoosterEvent.h"
#include "view/game/systems/BoardSystem.h"

namespace game {

// One of the five animals beside the board, and how far it is charged.
struct AnimalCharge {
  int color = 0;
  int unlockLevel = 0;
  bool enabled = false;     // unlocked, and to be charged on this level
  bool charged = false;     // full, and waits to throw
  bool precharged = false;  // full, once the petals on their way have landed
  bool aimFired = false;    // its aim piece is placed
  int limit = 0;            // a full charge
  int commonLimit = 0;      // the same without the difficulty steering
  int counter = 0;          // the charge that has arrived
  int flyingPetals = 0;     // on their way to it
  int realCounter = 0;      // its charge with all of them

  int missing() const { return std::max(limit - counter, charged ? 0 : 1); }  // petals, until it is charged
  void countPetals();  // sets the real charge by what has arrived and what flies
};

// Each animal gathers petals from pieces of its colour. A charged animal throws a special piece onto the
// board, and the player waits until all of these have landed. IBoostersBar shows the animals.
class AnimalCharges : public BoardSystem {
 public:
  explicit AnimalCharges(Board& board) : BoardSystem(board) {}
  static std::string_view getBoosterTypeByColor(int color);

  std::array<AnimalCharge, 6> animals;  // by colour; the first is none
  void charge(int color, int value);    // as if so many petals had come

  bool throwing() const { return _flyingBooster > 0 || _aimGems > 0; }
  bool placeAims();                              // on a stable board; true when some are going to throw
  void keepAim(const GemPtr& gem);               // the piece is gone: an animal may have aimed there
  void thrown(int color, platform::Point from);  // the special piece has left the animal's hands
  void landed();                                 // so it has on the board, which then goes on

 protected:
  void made() override;

 private:
  void onGeneratePetal(const IBoosterEvent& event);
  void onMatch(const IBoosterEvent& event, const platform::Signal& signal);
  static GemPtr placeOfThrow(const IBoosterEvent& event, const GemPtr& check);
  AnimalCharge* charging(int color);  // null when no animal gathers that colour now
  void sendPetal(AnimalCharge& animal, const Gem& from);
  void onPetalLanded(AnimalCharge& animal);
  void throwAll();
  void askToThrow(AnimalCharge& animal);
  int nextLimit(const AnimalCharge& animal) const;
  GemPtr aimTarget(int color) const;

  std::array<GemPtr, 6> _gemsForAiming;  // where the coming throws are to land
  int _aimGems = 0;                      // aim pieces that wait for a throw
  int _flyingBooster = 0;                // charged, and not landed yet
  std::vector<AnimalCharge*> _ready;     // charged, in the order in which they became so
  bool _throwsWait = false;              // for petals on their way
};

}  // namespace game
