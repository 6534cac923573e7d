#pragma once

#include <array>
#include <memory>
#include <string_view>
#include <vector>

#include "events/IBoosterEvent.h"
#include "platform/display/Container.h"
#include "view/bars/IBoosterView.h"

namespace game {

class Gem;

// The five animals under the board. Pieces of its colour send petals to each; a charged one throws a special
// piece onto the board, and until all have landed, the player waits.
class IBoostersBar : public platform::Container {
 public:
  inline static IBoostersBar* inst = nullptr;  // null when there is no such bar
  static std::string_view getBoosterTypeByColor(int color);

  // Limits by colour; 0 = the common one.
  IBoostersBar(const std::array<int, 6>& boosterLimits, int levelNum)
      : _boosterLimits(boosterLimits), _levelNum(levelNum) {}

  struct Aim {
    std::shared_ptr<Gem> gem;  // where the coming throw is to land
  };
  std::array<std::shared_ptr<IBoosterView>, 6> boosters;  // by colour; the first is empty
  std::array<Aim, 6> gemsForAiming;
  IBoosterView* getBooster(int color) const {
    return color > 0 && color < int(boosters.size()) ? boosters[size_t(color)].get() : nullptr;
  }

  int aimGemsCounter = 0;                                               // aim pieces that wait for a throw
  int flyingBoostersCounter() const { return _flyingBoostersCounter; }  // charged, and not landed yet
  void flyingBoostersCounter(int value);                                // at 0 the board goes on
  void executePostponedActions();  // all charged ones throw, as soon as no petal flies any more
  void forceChargeAnimal(int color, int value);

 protected:
  void made() override;
  void onDispose() override;

 private:
  void onGameStarted();
  void onEndGame();
  void onBoardStable() { gemsForAiming = {}; }
  void enableIdleSound();

  void onGeneratePetal(const IBoosterEvent& event);
  void onMatch(const IBoosterEvent& event, const platform::Signal& signal);
  static std::shared_ptr<Gem> placeOfThrow(const IBoosterEvent& event, const std::shared_ptr<Gem>& check);
  IBoosterView* charging(int color) const;  // null when that colour charges nobody now
  void flyChargeParticles(IBoosterView& booster, const Gem& from);
  void onPetalLanded(IBoosterView& booster);
  platform::Point petalTarget(const IBoosterView& booster) const;

  std::array<int, 6> _boosterLimits;
  int _levelNum;
  bool _isGameStarted = false;
  int _flyingBoostersCounter = 0;
  std::vector<IBoosterView*> _postponedActions;  // charged, in the order in which they became so
  bool _throwsWait = false;                      // for petals on their way
};

}  // namespace game
