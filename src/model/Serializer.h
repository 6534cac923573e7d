#pragma once

#include <string_view>
#include <vector>

#include "model/vos/BottomSlotVO.h"
#include "model/vos/SlotVO.h"
#include "util/Grid.h"

namespace game {

// Reads a level's board from its text: rows between commas, slots between blanks, a group of codes for each.
class Serializer {
 public:
  using Code = std::string_view;
  static constexpr Code NOTHING = "-", NORMAL = "o", EMPTY = "O";
  static constexpr Code LOCKED = "/", DOUBLE_LOCKED = "X", ICED = "*";
  static constexpr Code BLOCKER = "=", BLOCKER_CLOSED = "=)";
  static constexpr Code STONE = "s", DOUBLE_STONE = "S", TRIPLE_STONE = "$", QUAD_STONE = "@",
                        QUINT_STONE = "#";
  static constexpr Code VIRUS_GENERATOR = "C", VIRUS = "c", MOVES_BOMB = "B", MAGIC_BALL = "?";
  static constexpr Code BOSS = "A", COLOR_BASKET = "K", COLOR_BASKET_SMALL = "k";
  static constexpr Code ROW_BOMB = "_", COLUMN_BOMB = "|", WRAPPED_BOMB = "+", COLOR_BOMB = "%";
  static constexpr Code COLLECTABLE = "&", BLUEBERRY = "b", SILVER_COIN = "g", GOLDEN_COIN = "G";
  static constexpr Code TORTOISE = "T", CAGE = "V", CAGE_D = "v", MUSHROOM = "m", PIG = "P", SPITTER = "t",
                        MOLE = "M", LADYBUG = "u", TORTOISE_NEST = "n", WBUCKET = "W", BULL = "U",
                        MINION_GENERATOR = "I", MINION = "i", VDOLL = "L", TOADSTOOL = "f";
  static constexpr Code JELLY = "j", DOUBLE_JELLY = "J", SLIME = "d", DOUBLE_SLIME = "D", WATER_SPOT = "e",
                        WATER_BUCKET = "E";

  static constexpr int MAX_SIZE = 9;  // of rows and columns; more are left out
  struct Layout {
    Grid<SlotVO> layout;
    int bosses = 0;
  };
  static Layout deserializeLayout(std::string_view text);
  static std::vector<BottomSlotVO> deserializeBottomLayout(const platform::Value& list);
};

}  // namespace game
