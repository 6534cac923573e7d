#pragma once

#include <memory>
#include <optional>
#include <string_view>
#include <vector>

#include "platform/base/Dispatcher.h"
#include "platform/base/Geometry.h"

namespace game {

class Gem;

// What charges the animals beside the board, and what they throw.
struct IBoosterEvent {
  using Type = platform::EventType<IBoosterEvent>;
  static constexpr Type GENERATE_PETAL{"IBoosterEvent::generatePetal"};  // gem, color
  static constexpr Type MATCH_3{"IBoosterEvent::match3"};
  static constexpr Type MATCH_4{"IBoosterEvent::match4"};
  static constexpr Type MATCH_5{"IBoosterEvent::match5"};
  static constexpr Type MATCH_TL{"IBoosterEvent::matchTL"};
  static constexpr Type PLACE_RANDOM_BOOSTER{"IBoosterEvent::placeRandomBooster"};  // color, action, pos

  static constexpr Type CHARGE_RANDOM{"IBoosterEvent::chargeRandom"};  // amount; nobody sends it

  // What the animals do, for their views.
  static constexpr Type PETAL_SENT{"IBoosterEvent::petalSent"};          // color, pos (on the stage), seconds
  static constexpr Type CHARGE_CHANGED{"IBoosterEvent::chargeChanged"};  // color
  static constexpr Type CHARGED{"IBoosterEvent::charged"};               // color: the animal is fully charged
  static constexpr Type THROW{"IBoosterEvent::throw"};                   // color: the animal has to throw

  int column = 0, row = 0, color = 0;
  std::shared_ptr<Gem> gem;
  std::vector<std::shared_ptr<Gem>> gems;  // of the match
  std::shared_ptr<Gem> matchedGem;         // the one that the player moved
  std::string_view gemType;
  bool userTriggered = false;
  int gemsNum = 0;
  std::string_view action;               // the kind of special piece that is thrown
  platform::Point pos;                   // from here, in the game view's units
  std::optional<platform::Point> posTo;  // nobody reads it: pieces fly to the animal's aim
  bool fly = false, charged = false;
  int amount = 0;
  double seconds = 0;
};

}  // namespace game
