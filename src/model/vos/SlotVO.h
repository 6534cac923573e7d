#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace game {

// One slot of a level's board, from its group of codes: "3J" is a piece of the level's third colour over two
// layers of jam. The codes stand in Serializer. Never changed during play.
class SlotVO {
 public:
  // Pieces without a colour that goals count like one.
  static constexpr int COLOR_BLUEBERRY = 101, COLOR_SILVER_COIN = 102, COLOR_GOLD_COIN = 103,
                       COLOR_WATER_BUCKET = 106;

  SlotVO() = default;  // a hole
  explicit SlotVO(std::string_view codes);

  bool has(std::string_view code) const { return content.find(code) != std::string::npos; }
  bool exists() const { return _exists; }          // false: a hole in the board
  bool isEmpty() const { return content == "O"; }  // starts without a piece
  bool isGem() const;
  int color() const;  // the level's n-th colour; 0 = left to chance
  int phase() const;  // the number behind a colon: a spitter's direction
  int bossImmuneColor() const { return phase(); }

  bool isStone() const;
  bool isVirus() const { return has("c") || has("C"); }
  bool isMinion() const { return has("i") || has("I"); }

  // What a basket wants: counts and colours, pair by pair.
  struct Counters {
    std::vector<int> counts, colors;
  };
  Counters colorBasketCounters() const;
  Counters colorBasketSmallCounters() const;

  std::string content = "-";
  bool isBossCounted = false;  // the upper left slot of a boss

 private:
  bool _exists = false;
  bool _isNormal = false;  // holds a large piece or a basket
};

}  // namespace game
