#pragma once

#include <array>
#include <memory>

#include "events/IBoosterEvent.h"
#include "platform/display/Container.h"
#include "view/boosters/IBoosterView.h"

namespace game {

class AnimalCharges;

// The five animals beside the board: the petals that fly to them, and what they throw.
class IBoostersBar : public platform::Container {
 public:
  explicit IBoostersBar(std::shared_ptr<AnimalCharges> charges) : _charges(std::move(charges)) {}

  void place();  // in a row from here to the right, or from here upwards on a wide stage

 protected:
  void made() override;
  void onDispose() override;

 private:
  using Animal = std::shared_ptr<IBoosterView>;
  void onGameStarted();
  void onEndGame();
  void enableIdleSound();

  void onPetalSent(const IBoosterEvent& event);
  void onThrow(const IBoosterEvent& event);
  platform::Point handsOf(const IBoosterView& booster) const;

  std::shared_ptr<AnimalCharges> _charges;
  std::array<Animal, 6> _boosters;  // by colour; the first is empty
  bool _isGameStarted = false;
};

}  // namespace game
