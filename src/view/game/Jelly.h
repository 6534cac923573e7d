#pragma once

#include <string>
#include <string_view>

#include "platform/display/Container.h"
#include "platform/display/Image.h"

namespace game {

// What lies on a slot's tile, under its piece, in one or two layers.
class Jelly : public platform::Container {
 public:
  static constexpr std::string_view JELLY_TYPE = "jelly", DOUBLE_JELLY_TYPE = "doubleJelly",
                                    SLIME_TYPE = "slime", DOUBLE_SLIME_TYPE = "doubleSlime",
                                    WATER_SPOT_TYPE = "waterSpot";
  Jelly(int row, int column, std::string_view type) : row(row), column(column), _type(type) {}

  const int row, column;
  const std::string& type() const { return _type; }
  void clear();  // one layer
  bool removed() const { return _removed; }
  platform::Point pos() const;  // its middle, on the stage
  double matchesLeft() const;

  // Of the difficulty steering.
  double requiredMatchesNo = 0;
  double requiredMatchesAll() const { return _requiredMatchesAll; }
  void requiredMatchesAll(double value);

 protected:
  void made() override;

 private:
  std::string _type;
  bool _removed = false;
  double _requiredMatchesAll = 0;
};

}  // namespace game
