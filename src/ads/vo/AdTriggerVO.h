#pragma once

#include <algorithm>
#include <string>
#include <string_view>

#include "core/vos/GenericVO.h"

namespace game {

// An occasion for an advert: which kind, how often, and how long to wait in between.
class AdTriggerVO : public core::GenericVO {
 public:
  static constexpr std::string_view RETURN_TO_MAP = "returnToMap", OUT_OF_MOVES_PANEL = "outOfMoves",
                                    ADD_GEMS = "addGems", BUY_LIVES_PANEL = "buyLivesPanel",
                                    ADD_ROW_COLUMN = "addRowColumn", ADD_WRAP_BOMB = "addWrap",
                                    ADD_EXTRA_MOVES = "addExtraMoves";
  // Further names that the server may send; the game has no place for their adverts.
  static constexpr std::string_view GET_RESOURCES_PANEL = "getResourcesPanel",
                                    BUY_CONSTRUCTION_PANEL = "buyConstructionPanel", DQ_SCREEN = "dqScreen",
                                    DQ_SLOT_MACHINE = "dqSlotMachine", DOUBLE_COINS = "doubleCoins",
                                    ADD_COLOR_BOMB = "addColorBomb";
  static constexpr std::string_view REWARDED = "rewarded", INTERSTITIAL = "interstitial";

  std::string name, position;      // position: the kind of advert
  bool adshow = false;             // false: the reward comes without an advert
  int cap = 0;                     // adverts until the list is loaded again
  int cooldown = 0, duration = 0;  // seconds of play before the first one, and each later one
  int minLevel = 0;                // that the player must have passed
  Value awards;                    // amounts by name, or a list of names
  int showPercentage = 0;          // the game doesn't read this and the next one
  Value outOfMovesCounters;

  explicit AdTriggerVO(const Value& obj = {}) {
    fromObject(obj);
    _wait = cooldown = std::max(0, cooldown);
    duration = std::max(0, duration);
  }
  void fields(Fields& f) override {
    f("name", name), f("position", position), f("adshow", adshow), f("cap", cap), f("cooldown", cooldown);
    f("duration", duration), f("minLevel", minLevel), f("awards", awards);
    f("showPercentage", showPercentage), f("outOfMovesCounters", outOfMovesCounters);
  }

  bool isAvailable(int completedLevel) const { return _shown < cap && _ready && completedLevel >= minLevel; }
  int timestamp() const { return _wait; }  // seconds still to wait
  void tick() {
    if (!_ready) _ready = --_wait <= 0;
  }
  void countShow() { _wait = duration, _ready = false, ++_shown; }

 private:
  int _wait = 0, _shown = 0;
  bool _ready = false;
};

}  // namespace game
