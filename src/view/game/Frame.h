#pragma once

#include "model/vos/LevelVO.h"
#include "platform/display/Container.h"

namespace game {

// The tiles below the pieces, and the border around the board's shape.
class Frame : public platform::Container {
 public:
  static constexpr bool DRAW_MARGINS = true;
  explicit Frame(std::shared_ptr<LevelVO> level) : _level(std::move(level)) {}

  void addPoints(platform::Hull& hull, const platform::Matrix& toSpace) const override;

 protected:
  void made() override;

 private:
  bool exists(int row, int column) const { return _level->layout.get(row, column).exists(); }
  void drawPicture();
  void addSlot(platform::Container& to, int row, int column) const;
  void addInnerCorners(platform::Container& to, int row, int column) const;

  std::shared_ptr<LevelVO> _level;
};

}  // namespace game
