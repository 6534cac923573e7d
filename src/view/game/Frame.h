#pragma once

#include "model/vos/LevelVO.h"
#include "platform/display/Container.h"

namespace game {

// The tiles below the pieces, and the border around the board's shape.
class Frame : public platform::Container {
 public:
  inline static bool DRAW_MARGINS = false;
  explicit Frame(std::shared_ptr<LevelVO> level) : _level(std::move(level)) {}

 protected:
  void made() override;

 private:
  std::shared_ptr<LevelVO> _level;
};

}  // namespace game
